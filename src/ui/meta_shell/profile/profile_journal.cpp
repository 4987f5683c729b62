#include "ui/meta_shell/profile/profile_journal.h"

#include "gameplay/looks/visual_configs.h"
#include "integrations/track.h"
#include "match_rules/records/short_player_data.h"
#include "ui/framework/lists/cell_pools.h"
#include "ui/kit/bare_button.h"
#include "ui/kit/list.h"

using namespace Kit;
using Client::JournalModule;

namespace UISystem {

namespace {

constexpr float Width = 948, Height = 152;
constexpr float TitleLeft = 36, TitleBesideAvatar = 164;

const Tone& ToneOf(JournalModule::JournalNewsType type) {
    switch (type) {
        case JournalModule::JournalNewsType::GlobalStatistic:
            return Sunset;
        case JournalModule::JournalNewsType::GlobalInventory:
            return Lagoon;
        case JournalModule::JournalNewsType::FakeNews:
            return Forest;
        default:
            return Plum;
    }
}

}    // namespace

// ---- One piece of news ----

void ProfileMenuJournalCellView::LayOut(SceneObject& root) {
    _row = AddListRow(root, {Width, Height}, Plum);
    _row->SetHitTarget(true);
    SceneObject& pins = AddRoundClip(_row->Host(), {0, 0, Width, Height - 4}, 32);
    for (const float left : {530.0f, 740.0f})
        AddPicture(pins, {left, -30, 210, 210}, "UI/Offers/PIC_pattern_pins")->SetAlpha(0.3f);
    _pattern = &pins;
    _button = AddBareButton(_row->Host());
    _avatar = AddAvatar(_row->Host(), {24, 14, 118, 118}, Blue, "Avatars/avatar_1");
    _lblTitle = AddLeftText(_row->Host(), {TitleLeft, 8, Width - TitleLeft - 30, Height - 16}, "", Letters::Text);
}

void ProfileMenuJournalCellView::OnCreated() {
    for (UIButton* button : {_button.Get(), static_cast<UIButton*>(_avatar.Get())})
        button->Command().OnClick().Attach(Bind<&ProfileMenuJournalCellView::HandleClick>(this));
}

void ProfileMenuJournalCellView::Setup(const Ref<JournalNews>& news) {
    _news = news;
    _row->SetStyle(Row(ToneOf(news->Type)));
    _pattern->SetActive(news->Type != JournalModule::JournalNewsType::ProfileView);
    _avatar->Host().SetActive(bool(news->PlayerData));
    if (news->PlayerData) {
        const auto* avatar =
            Game::LocalConfigHolder::Default()->VisualPlayerConfig->GetAvatarData(news->PlayerData->Avatar);
        if (avatar) AvatarOn(*_avatar)->SetSource(avatar->AvatarTexture);
    }
    const float left = news->PlayerData ? TitleBesideAvatar : TitleLeft;
    Rectangle::On(_lblTitle->Host())->Place({0, 1}, {left, -8}, {Width - left - 30, Height - 16});
    _lblTitle->SetText(news->Message);
}

// ---- The list ----

Ref<ProfileMenuJournal> ProfileMenuJournal::Add(SceneObject& parent, Box box) {
    const Ref<UIDynamicScrollView> list = AddList(parent, box, {CellOf<ProfileMenuJournalCellView>()}, 24);
    const Ref<ProfileMenuJournal> journal = list->Host().Add<ProfileMenuJournal>();
    journal->_list = list;
    return journal;
}

void ProfileMenuJournal::Setup(const Ref<Client::Services>& services) {
    Clear();
    _services = services;
    if (!services->Journal) return;
    services->Journal->OnNewsUpdated.Attach(Bind<&ProfileMenuJournal::HandleNewsUpdated>(this));
    HandleNewsUpdated();
}

void ProfileMenuJournal::Clear() {
    if (_services && _services->Journal)
        _services->Journal->OnNewsUpdated.Detach(Bind<&ProfileMenuJournal::HandleNewsUpdated>(this));
    _services = nullptr;
}

void ProfileMenuJournal::OnActivated() {
    if (!_list) return;
    _list->SetPool(&ResourceSystemScrollPool::InstanceForCurrentScene());
    _list->Setup(this, this);
}
void ProfileMenuJournal::OnDeactivated() {
    if (_list) _list->Clear();
}

int ProfileMenuJournal::GetCellsCount() {
    return _services && _services->Journal ? int(_services->Journal->News().size()) : 0;
}
void ProfileMenuJournal::UpdateCellAtIndex(UIScrollViewCell& cell, int index) {
    dynamic_cast<ProfileMenuJournalCellView&>(cell).Setup(_services->Journal->News()[index]);
}
void ProfileMenuJournal::CellWillDraw(UIScrollViewCell& cell) {
    dynamic_cast<ProfileMenuJournalCellView&>(cell).OnProfileClicked.Attach(
        Bind<&ProfileMenuJournal::HandleClick>(this));
}
void ProfileMenuJournal::CellWillHide(UIScrollViewCell& cell) {
    dynamic_cast<ProfileMenuJournalCellView&>(cell).OnProfileClicked.Detach(
        Bind<&ProfileMenuJournal::HandleClick>(this));
}

void ProfileMenuJournal::HandleNewsUpdated() {
    if (Host().IsActive()) _list->ResetScroll();
}

void ProfileMenuJournal::HandleClick(const Ref<JournalModule::JournalNews>& news) {
    Track(*_services, "journal_news_tap",
          {{"journal_news_id", news->NewsId},
           {"journal_user_id", news->PlayerData ? news->PlayerData->PlayerId : Text("-")}});
    const auto card = news->PlayerData;
    if (news->Type != JournalModule::JournalNewsType::FakeNews && card) OnJournalProfileClicked.Raise(card);
}

}    // namespace UISystem
