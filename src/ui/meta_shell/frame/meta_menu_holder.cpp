#include "ui/meta_shell/frame/meta_menu_holder.h"

namespace UISystem {

MetaMenuHolder::MetaMenuHolder(const Ref<Client::Services>&) {}
MetaMenuHolder::~MetaMenuHolder() = default;

void MetaMenuHolder::Show() {}
void MetaMenuHolder::Hide() {}
void MetaMenuHolder::Update(float) {}
void MetaMenuHolder::ShowRoomMenu() {}
void MetaMenuHolder::ShowLastMatchReward(const Callback<>& callback) { callback(); }
void MetaMenuHolder::SwitchToActivities(bool) {}
void MetaMenuHolder::ShowSpecialOffer(const Callback<>&) {}
Ref<BaseController> MetaMenuHolder::ShowWheelOfFortune() { return nullptr; }
void MetaMenuHolder::ShowSponsorActivitiesHand() {}
void MetaMenuHolder::ShowMainMenuHand() {}
void MetaMenuHolder::ToMainMenu() {}
Ref<UIButton> MetaMenuHolder::GetPlayButton() const { return nullptr; }
Ref<UIButton> MetaMenuHolder::GetArsenalPageButton() const { return nullptr; }

}    // namespace UISystem
