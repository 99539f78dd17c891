"""Exports functions of a WebAssembly program in an additional table, through which JavaScript can call them."""


def write_number(number):
    written = bytearray()
    while number > 127:
        written.append(number & 127 | 128)
        number >>= 7
    return bytes([*written, number])


def read_number(written, at):
    number = shift = 0
    while written[at] > 127:
        number |= (written[at] & 127) << shift
        shift += 7
        at += 1
    return number | written[at] << shift, at + 1


def add_entry(section, entry):
    count, at = read_number(section, 0)
    return write_number(count + 1) + section[at:] + entry


def list_functions(program, functions):
    changed, at, length = program[:8], 8, write_number(len(functions))
    while at < len(program):
        kind, (size, start) = program[at], read_number(program, at + 1)
        at = start + size
        section = program[start:at]
        if kind == 4:  # tables
            table = write_number(read_number(section, 0)[0])
            section = add_entry(section, b'\x70\0' + length)
        if kind == 7:  # exports
            section = add_entry(section, b'\x09functions\1' + table)
        if kind == 9:  # the contents of tables
            numbers = b''.join(map(write_number, functions))
            section = add_entry(section, b'\2' + table + b'\x41\0\x0b\0' + length + numbers)
        changed += bytes([kind]) + write_number(len(section)) + section
    return changed
