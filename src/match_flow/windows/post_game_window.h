#pragma once

#include "common/services.h"
#include "match_flow/chat/emoji_chat_output.h"
#include "match_flow/chat/emoji_chat_player_input.h"
#include "match_flow/hud/frame_monitor_row.h"
#include "match_rules/records/short_player_data.h"
#include "model/economy/placement_templates.h"
#include "ui/framework/windows/base_view.h"
#include "ui/framework/windows/fields.h"
#include "ui/kit/sponsor_frame.h"

namespace Game {
class GameStateMachine;
}
namespace Shared::Messages {
struct MatchCompleted;
namespace Entities {
struct BaseEntity;
}
namespace RewardLine {
struct UnlockChestWithHardResponse;
}
namespace Models {
struct PlayerSharedPlacements;
}
}    // namespace Shared::Messages

namespace UISystem {

class ProfileMenuController;

/// One of the two after the match.
class PostGameUserPic : public BaseView {
public:
    ELEMENTS((LblNick, Label), (LblPreviousRating, Label), (LblCurrentRating, Label), (LblScore, Label),
             (ImgAvatar, Image), (ObjCrown, SceneObject))
    static Ref<PostGameUserPic> Add(SceneObject& sheet, bool isPlayer);

    Event<const Text&> OnProfileClick;    // the player's id

    void Setup(const Shared::Messages::Models::ShortPlayerData& who, int previousRating);
    void ShowRank(bool isWinner);

private:
    void OnClicked(UIButton&) { OnProfileClick.Raise(_playerId); }

    Handle<Kit::FaceButton> _face;
    Text _playerId;
};

class PostGameView : public BaseView {
public:
    ELEMENTS((LblResult, Label), (ImgChest, Image), (LblSilver, Label), (LblRewardPoints, Label),
             (BarFamePoints, UIProgressBarView), (LblFollowersSilver, Label), (BtnMainMenu, UIButton),
             (BtnLoseAd, UIButton), (LblSilverFromAd, Label), (BtnUnlockChestNow, UIButton), (LblGold, Label),
             (LblOwnSilver, Label), (Sponsor, SponsorFrame))
    void LayOut(SceneObject& root);

    Handle<PostGameUserPic> UserPanelPlayer, UserPanelOpponent;
    Handle<Game::FrameMonitorRow> PlayerScore, OpponentScore;
    Handle<SceneObject> Light, Chest, ChestSale;
    Handle<Game::InGameEmojiChatPlayerInput> EmojiChatPlayerInput;
    Handle<Game::InGameEmojiChatOutput> EmojiChatOutput;

    void ShowEnding(bool isWon, bool isLost);
    void ShowFollowers(bool hasSome);       // else the stars stand beside the sum
    void OfferChest(std::int32_t price);    // there is no room for it
    void FlyFollowersSilver();              // into the sum

private:
    void LayOutChest(SceneObject& sheet);
    void LayOutGains(SceneObject& sheet);
    void LayOutWaysOn(SceneObject& sheet);
    void ShowWayOn(std::string_view words, const Kit::Tone& tone);

    Handle<SceneObject> _gains, _sum, _followers, _hearts, _stars;
    bool _hasFollowers = true;
};

/// Who has won, and what it brought. It may open before the server has told.
class PostGameController : public BaseController {
public:
    using MatchCompleted = Shared::Messages::MatchCompleted;
    using PlacementId = Shared::Messages::Placements::Configs::PlacementId;

    PostGameController(const Ref<Client::Services>& services, const Ref<Game::GameStateMachine>& match);
    ~PostGameController() override;

    Event<> OnContinueClick;

    void OnWindowDidShow() override;
    void OnWindowWillHide() override;
    void OnAwaitingChanged() override;

private:
    struct Scores {
        int Player = 0, Opponent = 0;
    };

    PostGameView& Shown() const { return LocalView<PostGameView>(); }
    void OnServerMatchCompleted(const Ref<MatchCompleted>& result);
    void ShowSponsor();
    void ShowPlayers(const MatchCompleted& result);
    Scores CountScores() const;
    bool WasNarrow(const MatchCompleted& result) const;
    void ShowRewards(const MatchCompleted& result);
    void Ring(SceneObject& part, SoundTypes sound, float delay);
    void ShowWin(const MatchCompleted& result);
    void ShowLoss();
    void SendAnalytic(const MatchCompleted& result);
    void TrackProgress() const;
    void Track(const char* event) const;
    void Talk(const MatchCompleted& result);
    bool HasNoRoomForChest() const;
    bool IsSilverOffered() const;

    void LetProfilesOpen() { _canShowProfile = true; }
    void HandleProfileClicked(const Text& playerId);
    void Continue(UIButton&) { GoOn(); }
    void GoOn();
    void WatchAd(UIButton&);
    void UnlockChestNow(UIButton&);
    void OnChestUnlocked(const Ref<Shared::Messages::RewardLine::UnlockChestWithHardResponse>& response);
    void OnChestClosed(const Ref<BaseController>&) { GoOn(); }
    void OnPlacements(const Ref<Shared::Messages::Models::PlayerSharedPlacements>&) { UpdateAdInfo(); }
    void OnAdLoaded(PlacementId) { UpdateAdInfo(); }
    void UpdateAdInfo();
    void AddFollowersSilver() { Shown().FlyFollowersSilver(); }
    void ShowGold(std::uint64_t gold);
    void ShowSilver(std::uint64_t silver);
    void OnAdReward(PlacementId placement, const Ref<Shared::Messages::Entities::BaseEntity>&);

    const Ref<Client::Services> _services;
    const Handle<Game::GameStateMachine> _match;
    std::uint64_t _returnedSoft = 0;    // silver that an advertisement brings back
    Ref<ProfileMenuController> _profile;
    bool _canShowProfile = false;
    bool _isTold = false;    // to the statistics and in the chat
};

}    // namespace UISystem
