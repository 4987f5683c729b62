#include "ui/gallery_windows.h"

#include "ui/framework/generated/window_registry.h"

namespace Gallery {

void Rows::UpdateCellAtIndex(UIScrollViewCell& cell, int index) {
    static const char* const names[] = {"Three strikes in a row", "Win two matches", "Knock over 200 pins",
                                        "Play in the Neon alley", "Pick up a split"};
    if (auto* quest = dynamic_cast<QuestCell*>(&cell)) {
        quest->Row = index;
        quest->LblName->SetText(names[index % 5]);
        quest->LblText->SetText("Quest " + std::to_string(index + 1));
        quest->Bar->Extension()->SetMaxValue(10);
        quest->Bar->Extension()->SetCurrentValue(float(index * 7 % 11));
    }
    if (auto* header = dynamic_cast<HeaderCell*>(&cell))
        header->LblTitle->SetText("Day " + std::to_string(index / 8 + 1));
    if (auto* avatar = dynamic_cast<AvatarCell*>(&cell)) avatar->LblName->SetText("No. " + std::to_string(index + 1));
}

namespace {
const RegisterWindow<AlertController, AlertView> alert{WindowLook::Popup};
const RegisterWindow<RewardController, RewardView> reward{WindowLook::Popup};
const RegisterWindow<SettingsController, SettingsView> settings{WindowLook::Popup};
const RegisterWindow<ProfileController, ProfileView> profile{WindowLook::Popup};
const RegisterWindow<AvatarsController, AvatarsView> avatars{WindowLook::Popup};
const RegisterWindow<QuestsController, QuestsView> quests{WindowLook::Page};
const RegisterWindow<LoadingController, LoadingView> loading{WindowLook::FullPage};
const RegisterWindow<TopBarController, TopBarView> topBar{WindowLook::TopBar};
const RegisterWindow<NavigationController, NavigationView> navigation{WindowLook::BottomBar};
}    // namespace

}    // namespace Gallery
