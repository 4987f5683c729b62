#include <cstdlib>
#include <filesystem>
#include <iostream>

#include "engine/core/log.h"
#include "gameplay/hall/hall_plan.h"
#include "icons.h"
#include "menu/main_menu_scene.h"

using namespace Engine;

namespace {

constexpr const char* Help =
    R"(Draws the pictures below content/ that are made by code. Run it after a change of theirs.

draw_content icons [PART]          coins, items, chests, signs; or those with that part in their path
draw_content hall [PATHS [NAME]]   the light of all halls or of one; so many paths of light for each point,
                                   256 unless told
draw_content menu                  what the main menu would take long to paint at each start
)";

void Save(const Picture& picture, const std::string& path) {
    std::filesystem::create_directories(std::filesystem::path(path).parent_path());
    if (!WritePicture(picture, path)) throw Error("cannot write " + path);
}

void DrawHall(const Gameplay::Hall::Style& style, int paths) {
    const std::string folder = std::string("hall/") + style.Name + "/";
    const LightPlan plan = Gameplay::Hall::MakePlan(style);
    LogInfo("content", "the hall has ", plan.Patches().size(), " patches");
    const LightBaker baker(plan);
    Save(*baker.BakePatches({paths}), ContentPath(folder + "light.png"));
    for (const auto& [name, place] : {std::pair{"near", Vector3{0, 0.16f, 0}}, {"far", {0, 0.24f, 18.15f}}}) {
        const Ref<Picture> view = baker.BakeView(place, 256, {paths});
        // What balls and pins mirror: in a sharp picture the lamps would look like scratches.
        Save(*LightBaker::Soften(*view, 128, 250), ContentPath(folder + "view_" + name + ".png"));
        Save(*LightBaker::Soften(*view, 32), ContentPath(folder + "light_" + name + ".png"));
    }
}

void DrawMenu() {
    for (const Ref<Picture>& picture : PicturesOfMainMenu()) {
        if (picture->IsOfFile()) continue;
        const std::string path = ContentPath(PathOfPainted(picture->Name));
        std::filesystem::remove(path);    // or it would be read
        picture->NeedPixels();
        Save(*picture, path);
    }
}

}    // namespace

int main(int count, char** words) {
    const std::string what = count > 1 ? words[1] : "";
    if (what == "icons") {
        for (const IconList::Entry& icon : AllIcons().Entries)
            if (count < 3 || icon.Path.find(words[2]) != icon.Path.npos) Save(*icon.Paint(), ContentPath(icon.Path));
    } else if (what == "hall") {
        for (const Gameplay::Hall::Style& style : Gameplay::Hall::Styles())
            if (count < 4 || words[3] == std::string(style.Name))
                DrawHall(style, count > 2 ? std::atoi(words[2]) : 256);
    } else if (what == "menu") {
        DrawMenu();
    } else {
        std::cout << Help;
        return 2;
    }
}
