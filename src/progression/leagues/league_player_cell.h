#pragma once

#include "engine/render/picture.h"
#include "engine/ui/label.h"
#include "engine/ui/plate.h"
#include "ui/framework/lists/scroll_view_cell.h"
#include "ui/framework/windows/fields.h"
#include "ui/kit/face_button.h"

namespace Shared::Messages::Leagues {
struct RatingSlot;
}

namespace UISystem {

/// One place of a league table. It lies on the strip of its zone, which stays when the row itself is lifted and moved.
class LeaguePlayerCell : public UIScrollViewCell {
public:
    ELEMENTS((ObjContent, SceneObject), (BtnProfile, UIButton), (LblRank, Engine::Label), (ImgRankIcon, Engine::Image),
             (ImgAvatar, Engine::Image), (LblName, Engine::Label), (LblSilver, Engine::Label), (BtnChest, UIButton),
             (ImgChestIcon, Engine::Image))
    void LayOut(SceneObject& root);

    enum class Zone { None, Promotion, Demotion };
    struct Content {
        Ref<Shared::Messages::Leagues::RatingSlot> Slot;    // none: the place is empty
        Text ChestId = "";                                  // may be a group
        std::string ChestIconPath;
        int Position = 0;    // from 1
        bool IsPlayer = false, IsFirst = false, IsLast = false;
        Zone InZone = Zone::None;
    };
    void Setup(const Content& content);
    void SetupForPosition(int position);
    void SetupChestIcon(const std::string& chestIconPath);
    void UpdateEarnedSoft(std::int64_t soft);

    Event<const Text&> OnChestIconClicked;    // the chest's id
    Event<const Text&> OnProfileClicked;      // the player's id

    Text PlayerId = "";
    std::string ChestIconPath;
    std::int64_t EarnedSoft = 0;

private:
    void LayOutRow(SceneObject& row);
    void ShowZone(const Content& content);
    void DressFor(bool isPlayer);
    void HandleChest(UIButton&) { OnChestIconClicked.Raise(_chestId); }
    void HandleProfile(UIButton&) { OnProfileClicked.Raise(PlayerId); }

    Text _chestId = "";
    bool _isPlayer = false;
    Handle<Kit::FaceButton> _chest;
    Handle<Engine::Plate> _row, _medalDisc, _avatarFrame, _purse, _zone, _zoneEnd;
};

}    // namespace UISystem
