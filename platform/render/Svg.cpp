#include "platform/render/Svg.h"

#include <algorithm>
#include <array>
#include <optional>
#include <set>

#include "platform/data/Number.h"
#include "platform/data/Trim.h"

namespace platform {

namespace {

struct Attribute {
    std::string_view name, value;
};

struct Element {
    int line = 0;
    std::string_view name;  // "/g" where one ends
    std::vector<Attribute> attributes;
    bool isClosed = false;  // ends within itself

    std::string_view operator[](std::string_view attribute) const {
        for (const Attribute& one : attributes)
            if (one.name == attribute) return one.value;
        return {};
    }
};

constexpr std::string_view blanks = " \t\r\n";

// Walks the elements of a document from front to back. Texts, comments and headers are passed over.
class Elements {
public:
    explicit Elements(std::string_view text) : _text(text) {}

    bool next(Element& element) {
        for (;;) {
            std::size_t open = _text.find('<', _at);
            if (open == _text.npos) return false;
            step(open + 1);
            if (_text.substr(_at).starts_with("!--")) {
                step(std::min(_text.find("-->", _at), _text.size()));
            } else if (_text.substr(_at).starts_with("?") || _text.substr(_at).starts_with("!")) {
                step(std::min(_text.find('>', _at), _text.size()));
            } else {
                read(element);
                return true;
            }
        }
    }

private:
    void read(Element& element) {
        element.line = _line;
        element.attributes.clear();
        element.isClosed = false;
        element.name = until("> \t\r\n", _at + 1);
        if (element.name.ends_with('/')) {
            element.name.remove_suffix(1);
            element.isClosed = true;
        }
        for (;;) {
            step(std::min(_text.find_first_not_of(blanks, _at), _text.size()));
            if (_at == _text.size()) return;
            if (_text[_at] == '>') return;
            if (_text[_at] == '/') {
                element.isClosed = true;
                step(_at + 1);
                continue;
            }
            std::string_view name = until("= \t\r\n/>", _at + 1);
            std::size_t quote = _text.find_first_not_of(" \t\r\n=", _at);
            if (quote == _text.npos || (_text[quote] != '"' && _text[quote] != '\'')) continue;
            std::size_t end = std::min(_text.find(_text[quote], quote + 1), _text.size());
            element.attributes.push_back({name, _text.substr(quote + 1, end - quote - 1)});
            step(std::min(end + 1, _text.size()));
        }
    }

    std::string_view until(const char* characters, std::size_t from) {
        std::size_t begin = _at;
        step(std::min(_text.find_first_of(characters, from), _text.size()));
        return _text.substr(begin, _at - begin);
    }

    void step(std::size_t to) {
        _line += int(std::count(_text.begin() + _at, _text.begin() + to, '\n'));
        _at = to;
    }

    std::string_view _text;
    std::size_t _at = 0;
    int _line = 1;
};

bool isOneOf(std::string_view word, std::initializer_list<std::string_view> words) {
    return std::find(words.begin(), words.end(), word) != words.end();
}

// A number and what follows it.
std::optional<float> number(std::string_view& text) {
    text = trimmed(text);
    if (text.starts_with('+')) text.remove_prefix(1);
    return takeReal<float>(text);
}

bool isPlainNumber(std::string_view text, bool mayHaveUnit = false) {
    return number(text) && (text.empty() || (mayHaveUnit && text == "px"));
}

class Checker {
public:
    explicit Checker(std::string_view text) : _elements(text) {}

    std::vector<SvgFault> check() {
        int silent = 0;  // within words about the picture, which nobody draws
        bool isFirst = true;
        while (_elements.next(_element)) {
            std::string_view name = _element.name;
            bool isEnd = name.starts_with('/');
            if (isEnd) name.remove_prefix(1);
            if (isOneOf(name, {"title", "desc", "metadata"})) {
                if (isEnd)
                    --silent;
                else if (!_element.isClosed)
                    ++silent;
                continue;
            }
            if (isEnd || silent > 0 || isForeign(name)) continue;
            if (isFirst != (name == "svg"))
                fault(isFirst ? "an SVG begins with <svg>" : "a picture within a picture is not drawn in its place");
            else if (!isOneOf(name, {"svg", "g", "defs", "path", "rect", "circle", "ellipse", "line", "polyline",
                                     "polygon", "linearGradient", "radialGradient", "stop"}))
                fault("is not drawn");
            else
                checkAttributes();
            isFirst = false;
        }
        if (isFirst) fault("holds no picture");
        return std::move(_faults);
    }

private:
    // What drawing programs note for themselves.
    static bool isForeign(std::string_view name) {
        return name.find(':') != name.npos && !name.starts_with("xlink:") && !name.starts_with("svg:");
    }

    bool isGradient() const { return _element.name.ends_with("Gradient"); }

    void checkAttributes() {
        for (const Attribute& attribute : _element.attributes) {
            if (attribute.name != "style") {
                checkAttribute(attribute.name, trimmed(attribute.value));
                continue;
            }
            for (std::string_view rest = attribute.value; !trimmed(rest).empty();) {
                std::string_view one = rest.substr(0, rest.find(';'));
                rest.remove_prefix(std::min(one.size() + 1, rest.size()));
                std::size_t colon = std::min(one.find(':'), one.size());
                if (colon < one.size()) checkAttribute(trimmed(one.substr(0, colon)), trimmed(one.substr(colon + 1)));
            }
        }
        if (isGradient()) _gradients.insert(_element["id"]);
    }

    void checkAttribute(std::string_view name, std::string_view value) {
        if (isForeign(name) || name == "xmlns" || name.starts_with("data-")) return;
        if (isOneOf(name, {"fill", "stroke", "stop-color"})) {
            checkColour(name, value);
        } else if (isOneOf(name, {"opacity", "fill-opacity", "stroke-opacity", "stop-opacity"})) {
            if (!isPlainNumber(value)) fault("'" + std::string(name) + "' takes a number from 0 to 1");
            if (name == "opacity" && _element.name == "g")
                fault("'opacity' of a group shows its shapes through each other: give it to the shapes");
        } else if (isOneOf(name, {"x1", "y1", "x2", "y2", "cx", "cy", "r"}) && isGradient()) {
            bool isPlain = isPlainNumber(value);
            if (isPlain && _element["gradientUnits"] != "userSpaceOnUse")
                fault("'" + std::string(name) +
                      "' is taken as a length: write it in percent, or set gradientUnits=\"userSpaceOnUse\"");
            if (!isPlain && !value.ends_with('%')) fault("'" + std::string(name) + "' takes a number or percent");
        } else if (isOneOf(name, {"fx", "fy"})) {
            if (value != _element[name == "fx" ? "cx" : "cy"])
                fault("a gradient always begins in its middle: '" + std::string(name) + "' is dropped");
        } else if (name == "spreadMethod") {
            if (value != "pad") fault("a gradient is not repeated: 'spreadMethod' is dropped");
        } else if (isOneOf(name, {"x", "y", "width", "height", "rx", "ry", "cx", "cy", "r", "x1", "y1", "x2", "y2",
                                  "stroke-width"})) {
            if (!isPlainNumber(value, true)) fault("'" + std::string(name) + "' takes a number without a unit");
        } else if (name == "xlink:href" && isGradient()) {
            if (!value.starts_with('#') || !_gradients.contains(value.substr(1)))
                fault("no gradient above is named '" + std::string(value) + "'");
        } else if (!isOneOf(name,
                            {"id", "transform", "display", "d", "points", "offset", "gradientUnits",
                             "gradientTransform", "fill-rule", "stroke-linecap", "stroke-linejoin", "stroke-miterlimit",
                             "stroke-dasharray", "stroke-dashoffset", "viewBox", "preserveAspectRatio", "version"})) {
            fault("'" + std::string(name) + "' is dropped");
        }
    }

    void checkColour(std::string_view name, std::string_view value) {
        if (value.starts_with("url(")) {
            std::string_view id = value.substr(4, value.find(')') - 4);
            if (!id.starts_with('#') || !_gradients.contains(id.substr(1)))
                fault("'" + std::string(name) + "': no gradient above is named '" + std::string(id) + "'");
        } else if (value.starts_with('#')) {
            bool isHex = value.find_first_not_of("0123456789abcdefABCDEF", 1) == value.npos;
            if (!isHex || (value.size() != 4 && value.size() != 7))
                fault("'" + std::string(name) + "': write '" + std::string(value) +
                      "' as #rrggbb, and its opacity apart");
        } else if (!value.starts_with("rgb(") && !isOneOf(value, {"none", "black", "white", "red", "green", "blue",
                                                                  "yellow", "cyan", "magenta", "grey", "gray"})) {
            fault("'" + std::string(name) + "': write '" + std::string(value) + "' as #rrggbb");
        }
    }

    void fault(std::string reason) {
        _faults.push_back({_element.line, std::string(_element.name), std::move(reason)});
    }

    Elements _elements;
    Element _element;
    std::set<std::string_view> _gradients;  // those above
    std::vector<SvgFault> _faults;
};

}  // namespace

std::string SvgFault::text() const { return "line " + std::to_string(line) + ", <" + element + ">: " + reason; }

std::vector<SvgFault> checkSvg(std::string_view text) { return Checker(text).check(); }

SvgHead readSvgHead(std::string_view text) {
    Element element;
    if (!Elements(text).next(element) || element.name != "svg") return {};
    SvgHead head;
    std::string_view width = element["width"], height = element["height"], box = element["viewBox"],
                     border = element["data-border"];
    std::array<float, 4> corners{};
    for (float& corner : corners) {
        corner = number(box).value_or(0);
        if (box.starts_with(',')) box.remove_prefix(1);
    }
    head.width = number(width).value_or(corners[2]);
    head.height = number(height).value_or(corners[3]);
    head.isSoft = element["data-soft"] == "true";
    for (float* side : {&head.left, &head.top, &head.right, &head.bottom}) *side = number(border).value_or(0);
    return head;
}

}  // namespace platform
