#pragma once

#include "engine/model/Package.h"
#include "level/core/GameTypes.h"

namespace level {

class ActionPackageTask;

// How a kind of package is played. Whoever adds one writes a row of the table in the source and the function that it
// names.
struct PackageKind {
    int label;                                // of EntityLabels, by which sounds and praise know the task
    PackageScoresHandlingType scores;         // where its points appear
    void (*layOut)(ActionPackageTask& task);  // shows its effects, and lets its cells follow one another in time

    static const PackageKind* of(const engine::Package& package);  // null for what is never shown by itself
};

}  // namespace level
