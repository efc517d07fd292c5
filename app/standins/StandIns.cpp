#include "app/standins/StandIns.h"

#include "app/standins/PracticeNetwork.h"
#include "app/standins/PracticeReports.h"
#include "app/standins/PracticeStore.h"
#include "app/standins/PracticeVideo.h"
#include "app/standins/Sheet.h"
#include "platform/scene/Scenes.h"

namespace app {

OutsideServices makeStandIns(platform::World& world) {
    auto& scenes = world.get<platform::Scenes>();
    // Registers only where "Sheet" is still unknown, so scenes that were prepared with
    // registerStandInComponents() aren't given the components twice.
    if (!scenes.find("Sheet")) registerStandInComponents(scenes);

    // Read before the first component is added: if the file is faulty, the exception leaves the
    // root without half a set.
    Faults faults = Faults::read(outsideFile(world, "faults.json"));
    platform::Object& root = world.root();
    return {.store = root.add<PracticeStore>(world, faults),
            .video = root.add<PracticeVideo>(faults.video),
            .social = root.add<PracticeNetwork>(world, faults.network),
            .analytics = root.add<PracticeAnalytics>(world, faults.analytics),
            .attribution = root.add<PracticeAttribution>(),
            .crashes = root.add<PracticeCrashes>(world)};
}

void registerStandInComponents(platform::Scenes& scenes) { scenes.registerComponents<Sheet, VideoSheet>(); }

}  // namespace app
