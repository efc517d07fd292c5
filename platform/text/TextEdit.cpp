#include "platform/text/TextEdit.h"

#include <algorithm>

#include "platform/data/Utf8.h"
#include "platform/text/Letters.h"

namespace platform {

namespace {

std::size_t countLetters(std::string_view text) {
    std::size_t count = 0;
    for (std::size_t at = 0; at < text.size(); at = letterAfter(text, at)) ++count;
    return count;
}

}  // namespace

void TextEdit::setText(std::string_view text) {
    _text = clean(text, longest ? longest : text.size());
    _cursor = _mark = _text.size();
}

std::string_view TextEdit::selected() const {
    return std::string_view(_text).substr(selectionBegin(), selectionEnd() - selectionBegin());
}

// What may stand in the text: no line breaks, no broken characters, and no more letters than there is room for.
std::string TextEdit::clean(std::string_view text, std::size_t room) const {
    std::string out;
    for (std::size_t at = 0; at < text.size();) {
        char32_t c = nextCharacter(text, at);
        if (c == '\n' || c == '\t') c = ' ';
        if (c >= 0x20 && c != 0x7F && c != 0xFFFD) appendCharacter(out, c);
    }
    std::size_t end = 0;
    while (room-- > 0 && end < out.size()) end = letterAfter(out, end);
    out.resize(end);
    return out;
}

bool TextEdit::insert(std::string_view text) {
    std::size_t begin = selectionBegin(), end = selectionEnd();
    std::size_t room = text.size();
    if (longest) {
        std::size_t kept = countLetters(_text) - countLetters(selected());
        room = kept < longest ? longest - kept : 0;
    }
    std::string fresh = clean(text, room);
    if (fresh == selected()) {
        _mark = _cursor = end;
        return false;
    }
    _text.replace(begin, end - begin, fresh);
    _cursor = _mark = begin + fresh.size();
    return true;
}

bool TextEdit::erase(int direction, bool word) {
    if (_cursor == _mark) _mark = from(_cursor, direction, word);
    bool changes = _cursor != _mark;
    std::size_t begin = selectionBegin();
    _text.erase(begin, selectionEnd() - begin);
    _cursor = _mark = begin;
    return changes;
}

void TextEdit::step(int direction, bool word, Select select) {
    bool collapses = _cursor != _mark && select == Select::Nothing && !word;
    moveTo(collapses ? (direction < 0 ? selectionBegin() : selectionEnd()) : from(_cursor, direction, word), select);
}

void TextEdit::moveTo(std::size_t place, Select select) {
    _cursor = std::min(place, _text.size());
    if (select == Select::Nothing) _mark = _cursor;
}

void TextEdit::selectAll() {
    _mark = 0;
    _cursor = _text.size();
}

void TextEdit::selectWord(std::size_t place) {
    _mark = _cursor = std::min(place, _text.size());
    while (_mark > 0 && _text[_mark - 1] != ' ') --_mark;
    while (_cursor < _text.size() && _text[_cursor] != ' ') ++_cursor;
}

std::size_t TextEdit::from(std::size_t place, int direction, bool word) const {
    if (!word) return direction < 0 ? letterBefore(_text, place) : letterAfter(_text, place);
    if (direction < 0) {
        while (place > 0 && _text[place - 1] == ' ') --place;
        while (place > 0 && _text[place - 1] != ' ') --place;
    } else {
        while (place < _text.size() && _text[place] != ' ') ++place;
        while (place < _text.size() && _text[place] == ' ') ++place;
    }
    return place;
}

}  // namespace platform
