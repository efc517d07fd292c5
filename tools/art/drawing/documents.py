"""Scene documents and clips that are made together with the pictures that they place."""

import json

LINE_WIDTH = 120
GENERATED = "Made by tools/art/drawing: change it there."  # the first line of every file; .ci/generated looks for it


def tidy(value):
    """Without the digits that nobody sees."""
    if isinstance(value, dict):
        return {key: tidy(one) for key, one in value.items()}
    if isinstance(value, (list, tuple)):
        return [tidy(one) for one in value]
    if isinstance(value, float):
        value = round(value, 3)
        return int(value) if value == int(value) else value
    return value


def text(value, indent=0, taken=0):
    short = json.dumps(value)
    if not isinstance(value, dict) or indent + taken + len(short) <= LINE_WIDTH:
        return short
    inner = indent + 4
    rows = (f'{" " * inner}"{key}": {text(one, inner, len(key) + 5)}' for key, one in value.items())
    return "{\n" + ",\n".join(rows) + "\n" + " " * indent + "}"


class Document:
    def __init__(self, content):
        self.content = content

    def write(self, file):
        file.write_text(f"// {GENERATED}\n{text(tidy(self.content))}\n")
