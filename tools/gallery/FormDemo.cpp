#include "tools/gallery/FormDemo.h"

#include <algorithm>

#include "platform/data/Resources.h"
#include "platform/scene/Fields.h"
#include "platform/ui/Localization.h"

namespace tools {

BOOST_DESCRIBE_STRUCT(FormDemo, (), (texts, notes, speak, note, noteText, noteNumber, noteReal, noteFlag))
const Type& typeOf(const FormDemo*) { return record<FormDemo>("FormDemo"); }
BOOST_DESCRIBE_STRUCT(DigitWheel, (), (digit))
const Type& typeOf(const DigitWheel*) { return record<DigitWheel>("DigitWheel"); }

void FormDemo::created() {
    std::string error = "there is no such file";
    if (auto table = readFile(world().get<Scenes>().assets().folder() / texts))
        error = world().get<Localization>().import(*table);
    if (!error.empty()) log(LogLevel::Warning, texts + ": " + error);
}

void FormDemo::speak(const std::string& language) { world().get<Localization>().setLanguage(language); }

void FormDemo::note(const std::string& line) {
    _lines.push_back(line);
    notes->text.clear();
    for (std::size_t i = _lines.size() - std::min<std::size_t>(_lines.size(), 6); i < _lines.size(); ++i)
        notes->text += _lines[i] + '\n';
}

void DigitWheel::created() {
    auto& list = *object().get<ScrollList>();
    list.setRows({[] { return 10; }, [](int) { return 68.0f; },
                  [this, &list](int row) -> Object& {
                      Object& cell = list.cellFor(digit);
                      cell.get<Label>()->text = std::to_string(row);
                      return cell;
                  }});
}

}  // namespace tools
