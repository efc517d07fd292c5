#pragma once

#include <string>
#include <vector>

#include "platform/ui/Label.h"
#include "platform/ui/ScrollList.h"

namespace tools {

using namespace platform;

// A form in several languages, which writes down all that it hears.
class FormDemo : public Component {
public:
    Handle<Label> notes;

    void speak(const std::string& language);
    void note(const std::string& line);
    void noteText(const std::string& what, const std::string& text) { note(what + " " + text); }
    void noteNumber(const std::string& what, int number) { note(what + " " + std::to_string(number)); }
    void noteReal(const std::string& what, float number) { noteNumber(what, int(number)); }
    void noteFlag(const std::string& what, bool isOn) { note(what + (isOn ? " yes" : " no")); }

    const std::vector<std::string>& lines() const { return _lines; }

private:
    std::vector<std::string> _lines;
};
const Type& typeOf(const FormDemo*);

// The digits from 0 to 9.
class DigitWheel : public Component {
public:
    Template digit;

protected:
    void created() override;
};
const Type& typeOf(const DigitWheel*);

}  // namespace tools
