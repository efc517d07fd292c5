#pragma once

namespace platform {

class InputScript;

// The steps that every program's scripts know. InputScript.h lists them.
void addCommonSteps(InputScript& script);

}  // namespace platform
