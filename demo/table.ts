type Row = { readonly id: string }

/**
 * Records by id, in the order in which they came. Records are never changed, only replaced, so a copy of a table
 * shares everything with its origin until one of the two is written to.
 */
export class Table<T extends Row> {
  private rows: Map<string, T>
  private groups: Map<keyof T, Map<unknown, T[]>>
  private shared = false

  constructor(rows: Iterable<T> = []) {
    this.rows = new Map(Array.from(rows, (row) => [row.id, row]))
    this.groups = new Map()
  }

  copy(): Table<T> {
    const copy = new Table<T>()
    copy.rows = this.rows
    copy.groups = this.groups
    copy.shared = true
    this.shared = true
    return copy
  }

  get(id: string): Readonly<T> | undefined {
    return this.rows.get(id)
  }

  all(): Readonly<T>[] {
    return [...this.rows.values()]
  }

  /** The records whose field holds the value; as quick for a large table as for a small one. */
  where<Field extends keyof T>(field: Field, value: T[Field]): readonly Readonly<T>[] {
    let group = this.groups.get(field)
    if (!group) {
      group = new Map()
      for (const row of this.rows.values()) {
        const rows = group.get(row[field])
        if (rows) rows.push(row)
        else group.set(row[field], [row])
      }
      this.groups.set(field, group)
    }
    return group.get(value) ?? []
  }

  /** Adds the record, or puts it in the place of the one with its id. */
  put(row: T): Readonly<T> {
    this.write().set(row.id, row)
    return row
  }

  delete(id: string): void {
    this.write().delete(id)
  }

  private write(): Map<string, T> {
    if (this.shared) this.rows = new Map(this.rows)
    this.shared = false
    this.groups = new Map()
    return this.rows
  }
}
