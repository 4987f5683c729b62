#pragma once

#include "common/services.h"
#include "modules/journal_module.h"
#include "ui/framework/lists/dynamic_scroll_view.h"
#include "ui/framework/lists/scroll_view_cell.h"
#include "ui/kit/pieces.h"

namespace UISystem {

/// One piece of news. With a player on it, it leads to his profile.
class ProfileMenuJournalCellView : public UIScrollViewCell {
public:
    using JournalNews = Client::JournalModule::JournalNews;

    void LayOut(SceneObject& root);

    Event<const Ref<JournalNews>&> OnProfileClicked;

    void Setup(const Ref<JournalNews>& news);

    void OnCreated() override;

private:
    void HandleClick(UIButton&) { OnProfileClicked.Raise(_news); }

    Handle<Engine::Plate> _row;
    Handle<SceneObject> _pattern;
    Handle<UIButton> _button;
    Handle<Kit::FaceButton> _avatar;
    Handle<Engine::Label> _lblTitle;
    Ref<JournalNews> _news;
};

/// The journal of the player's own profile.
class ProfileMenuJournal : public Component, public IScrollViewDataSource, public IScrollViewDelegate {
public:
    using ShortPlayerData = Shared::Messages::Models::ShortPlayerData;

    static Ref<ProfileMenuJournal> Add(SceneObject& parent, Kit::Box box);

    Event<const Ref<ShortPlayerData>&> OnJournalProfileClicked;

    void Setup(const Ref<Client::Services>& services);
    void Clear();

    void OnActivated() override;
    void OnDeactivated() override;

    int GetCellsCount() override;
    void UpdateCellAtIndex(UIScrollViewCell& cell, int index) override;
    Text GetCellTypeKeyForIndex(int) override { return ""; }
    std::optional<Vector2> GetCellSizeForIndex(UIScrollViewCell&, int, Vector2) override { return std::nullopt; }
    void CellWillDraw(UIScrollViewCell& cell) override;
    void CellWillHide(UIScrollViewCell& cell) override;

private:
    void HandleNewsUpdated();
    void HandleClick(const Ref<Client::JournalModule::JournalNews>& news);

    Handle<UIDynamicScrollView> _list;
    Ref<Client::Services> _services;
};

}    // namespace UISystem
