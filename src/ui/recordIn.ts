/** The record that an address brings as JSON text; an empty one where it says nothing. */
export function recordIn<Row extends object>(text = '{}'): Partial<Row> {
  try {
    return Object(JSON.parse(text)) as Partial<Row>
  } catch {
    return {}
  }
}
