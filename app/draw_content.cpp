#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <filesystem>

#include "engine/scene/data_asset.h"
#include "engine/core/log.h"
#include "gameplay/scene/hall_plan.h"

/// Draws the pictures below content/ that take too long to be made at each start. Run it after a change
/// of the hall; the first argument is the number of paths of light for each point.
int main(int count, char** arguments) {
    using namespace Engine;
    const int paths = count > 1 ? std::atoi(arguments[1]) : 256;
    std::filesystem::create_directories(ContentPath("hall"));
    const auto save = [](const Ref<Picture>& picture, const char* name) {
        const std::string path = ContentPath(std::string("hall/") + name + ".png");
        if (!WritePicture(*picture, path)) throw Error("cannot write " + path);
        LogInfo("content", path, ": ", picture->Width, " x ", picture->Height);
    };

    const LightPlan plan = Gameplay::Hall::MakePlan();
    LogInfo("content", "the hall has ", plan.Patches().size(), " patches");
    const LightBaker baker(plan);
    save(baker.BakePatches({paths}), "light");
    for (const auto& [name, place] : {std::pair{"near", Vector3{0, 0.16f, 0}}, {"far", {0, 0.24f, 18.15f}}}) {
        const Ref<Picture> view = baker.BakeView(place, 256, {paths / 2});
        save(view, (std::string("view_") + name).c_str());
        save(LightBaker::Soften(*view, 32), (std::string("light_") + name).c_str());
    }
}
