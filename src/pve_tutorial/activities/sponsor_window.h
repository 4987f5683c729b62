#pragma once

#include "common/services.h"
#include "engine/ui/label.h"
#include "model/entities/kinds.h"
#include "ui/framework/controls/button.h"
#include "ui/framework/lists/dynamic_scroll_view.h"
#include "ui/framework/lists/scroll_view_cell.h"
#include "ui/framework/windows/fields.h"
#include "ui/kit/sponsor_frame.h"

namespace Shared::Messages::Configs {
struct FameLevel;
struct FameLevelConfig;
}    // namespace Shared::Messages::Configs

namespace UISystem {

/// One level of fame with its sponsor and the chest that comes from him.
class SponsorCell : public UIScrollViewCell {
public:
    ENUM_MEMBER(CellState, std::int32_t, Default, SecretSponsor, NoSponsor)

    ELEMENTS((LblLevelName, Engine::Label), (LblFollowers, Engine::Label), (ObjFollowersShine, SceneObject),
             (ObjSweep, SceneObject), (LinePrevious, Engine::Plate), (LineNext, Engine::Plate), (Sponsor, SponsorFrame),
             (LblSponsorName, Engine::Label), (ObjSecret, SceneObject), (ImgReward, Engine::Image))
    void LayOut(SceneObject& root);

    void SetupMain(Shared::Messages::Entities::EntityRarity rarity, const std::string& fameLevelName,
                   std::int32_t followers, const Ref<Sprite>& reward, const Ref<Sprite>& sponsorLogo,
                   const std::string& sponsorName, CellState cellState);
    /// The way from level to level is lit as far as the player has come.
    void SetupState(bool isFirstLevel, bool isLastLevel, bool isOwnedLevel, bool isLastOwnedLevel);

private:
    Handle<Engine::Plate> _ground;
};

class SponsorWindowView : public BaseView {
public:
    ELEMENTS((SponsorScroll, UIDynamicScrollView), (BtnClose, UIButton), (InfoBtn, UIButton))
    void LayOut(SceneObject& root);
};

/// All levels of fame, each with its sponsor. So far only the showroom opens it.
class SponsorWindowController : public BaseController, public IScrollViewDataSource {
public:
    explicit SponsorWindowController(const Ref<Client::Services>& services) : _services(services) {}

    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

    int GetCellsCount() override;
    void UpdateCellAtIndex(UIScrollViewCell& cell, int index) override;
    Text GetCellTypeKeyForIndex(int) override { return ""; }
    std::optional<Vector2> GetCellSizeForIndex(UIScrollViewCell&, int, Vector2) override { return std::nullopt; }

private:
    SponsorWindowView& Shown() const { return LocalView<SponsorWindowView>(); }
    Text SponsorOf(Shared::Messages::Configs::FameLevel& level) const;
    Ref<Sprite> RewardOf(const Shared::Messages::Configs::FameLevel& level) const;
    void HandleInfo(UIButton&);
    void HandleClose(UIButton&);

    const Ref<Client::Services> _services;
    Ref<Shared::Messages::Configs::FameLevelConfig> _levels;    // while it is open
};

}    // namespace UISystem
