import { Eye } from 'lucide-react'
import { InlineNotice } from '@/ui/InlineNotice'

/** For a member who may see the settings and not change them. */
export function ReadOnlyNotice({ message }: { message: string }) {
  return <InlineNotice variant="warning" icon={<Eye />} message={message} />
}
