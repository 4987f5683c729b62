#include "core_loop/presentation/visual_configs.h"
#include "match_flow/constants.h"
#include "match_flow/windows/post_game_window.h"
#include "ui/kit/movement.h"
#include "ui/kit/window.h"

using namespace Kit;

namespace UISystem {

Ref<PostGameUserPic> PostGameUserPic::Add(SceneObject& sheet, bool isPlayer) {
    SceneObject& root = AddArea(sheet, {isPlayer ? 0.0f : 700, 40, 380, 520}, isPlayer ? "Player" : "Opponent");
    const Ref<PostGameUserPic> who = root.Add<PostGameUserPic>();
    who->_face = AddShortcut(root, {72, 130, 236, 236}, Grey);
    who->_face->Command().OnClick().Attach(Bind<&PostGameUserPic::OnClicked>(who.Get()));
    SceneObject& round = AddRoundClip(who->_face->Face->Host(), {14, 14, 208, 208}, 36);
    AddLayer(round, "Ground").Add<Image>()->SetTint(Night.Middle);
    who->ImgAvatar = AddPicture(round, {0, 0, 208, 208}, "Avatars/avatar_1");
    who->ObjCrown = &AddPicture(root, {98, 8, 184, 150}, "UI/Icons/crown")->Host();
    who->LblNick = AddText(root, {10, 378, 360, 70}, "", Letters::Head, Plum);
    AddPicture(root, {40, 448, 52, 52}, "UI/Icons/trophy");
    who->LblPreviousRating = AddText(root, {96, 446, 110, 56}, "", Letters::Label, Plum);
    who->LblPreviousRating->SetTint(SoftLetters);
    AddPicture(root, {206, 456, 36, 36}, "UI/Icons/arrow_right");
    who->LblCurrentRating = AddText(root, {246, 446, 120, 56}, "", Letters::Head, Plum);
    who->LblCurrentRating->SetTint(WarmLetters);
    who->LblScore = AddText(sheet, {isPlayer ? 310.0f : 550, 210, 220, 180}, "", Letters::Huge, Plum);
    who->ObjCrown->SetActive(false);
    return who;
}

void PostGameUserPic::Setup(const Shared::Messages::Models::ShortPlayerData& who, int previousRating) {
    _playerId = who.PlayerId;
    LblNick->SetText(who.Nick.IsBlank() ? Text(Game::Constants::DEFAULT_NICK) : who.Nick);
    LblCurrentRating->SetText(std::to_string(who.Rating));
    LblPreviousRating->SetText(std::to_string(previousRating));
    const auto* look = Game::LocalConfigHolder::Default()->VisualPlayerConfig->GetAvatarData(who.Avatar);
    if (look) ImgAvatar->SetSource(look->AvatarTexture);
}

/// The winner stands out, whoever it is.
void PostGameUserPic::ShowRank(bool isWinner) {
    ObjCrown->SetActive(isWinner);
    _face->Dress(isWinner ? Gold : Grey, ShortcutRelief);
    _face->Host().SetLocalScale(isWinner ? 1 : 0.8f);
    LblScore->SetTint(isWinner ? WarmLetters : Color::White());
    LblScore->Host().SetLocalScale(isWinner ? 1 : 0.72f);
}

void PostGameView::LayOut(SceneObject& root) {
    AddPrizeBackdrop(root);
    SceneObject& light = AddLayer(root, "Light");
    AddRays(AddSheet(light, Edge::Middle), {-420, 10, 1920, 1920}, Gold.Middle, 0.55f);
    light.Add<Confetti>();
    Light = &light;
    SceneObject& sheet = AddSheet(root, Edge::Middle);
    LblResult = AddText(sheet, {290, 60, 500, 120}, "", Letters::Title, Plum);
    Player = PostGameUserPic::Add(sheet, true);
    Opponent = PostGameUserPic::Add(sheet, false);
    PlayerScore = Game::FrameMonitorRow::Add(sheet, {36, 580, 488, 116}, Lagoon);
    OpponentScore = Game::FrameMonitorRow::Add(sheet, {556, 580, 488, 116}, Wine);
    LayOutPrize(sheet);

    const Ref<FaceButton> again = AddPlayButton(sheet, {140, 1190, 800, 300}, Gold, "");
    AddPicture(again->Face->Host(), {90, 26, 240, 230}, "Items/Currency/ICN_coins_silver_5");
    LblSilverFromAd = AddText(again->Face->Host(), {340, 40, 370, 200}, "", Letters::Huge, Gold);
    LblSilverFromAd->SetSize(150);
    AddPicture(again->Face->Host(), {670, -46, 160, 130}, "UI/Ads/PTN_ad");
    BtnLoseAd = again;
    AddGlow(sheet, {120, 1560, 840, 360}, Green.Middle, 0.45f);
    BtnMainMenu = AddPlayButton(sheet, {226, 1660, 628, 170}, Green, "CONTINUE");
    SponsorFrame = AddPlate(sheet, {36, 1672, 144, 144}, {});
    ImgSponsor = AddPicture(AddRoundClip(SponsorFrame->Host(), {12, 12, 120, 120}, 26), {0, 0, 120, 120}, "");
    SponsorFrame->Host().SetActive(false);
    EmojiChatOutput = Game::InGameEmojiChatOutput::Add(sheet, {120, 712}, {960, 712});
    EmojiChatPlayerInput = Game::InGameEmojiChatPlayerInput::Add(root, sheet, {902, 1672});
}

void PostGameView::ShowEnding(bool isWon, std::string_view wayOn) {
    constexpr float BelowPrize = 1440, BelowScores = 900;    // where there is no prize
    Light->SetActive(isWon);
    Prize->SetActive(isWon);
    Rectangle::On(*_followers)->SetAnchoredPosition({60, isWon ? -BelowPrize : -BelowScores});
    BtnMainMenu->Caption->SetText(wayOn);
    BtnMainMenu->Caption->SetSize(wayOn.size() > 7 ? 72 : 110);    // the words keep to one line
}

void PostGameView::LayOutPrize(SceneObject& sheet) {
    SceneObject& prize = AddLayer(sheet, "Prize");
    Prize = &prize;
    AddGlow(prize, {240, 700, 600, 600}, Gold.Middle);
    ImgChest = AddPicture(prize, {370, 750, 340, 340}, "Items/Chests/ItmIcons/win_rare_chest");
    AddPanel(prize, {60, 1130, 960, 220}, Plum);
    AddPicture(prize, {96, 1150, 180, 180}, "Items/Currency/ICN_coins_silver_5");
    LblSilver = AddText(prize, {290, 1160, 380, 160}, "", Letters::Huge, Plum);
    LblSilver->SetTint(WarmLetters);
    LblSilver->Host().Add<CountsUp>()->StartsAtZero = true;
    AddPicture(prize, {700, 1186, 104, 104}, "UI/Icons/star");
    LblRewardPoints = AddText(prize, {806, 1186, 190, 104}, "", Letters::Title, Plum);

    SceneObject& followers = AddPanel(sheet, {60, 1440, 960, 150}, Plum)->Host();
    AddPicture(followers, {30, 28, 92, 92}, "UI/Icons/heart");
    BarFamePoints = AddBar(followers, {140, 48, 470, 52}, Pink);
    LblFollowersSilver = AddText(followers, {630, 30, 190, 90}, "", Letters::Title, Plum);
    AddPicture(followers, {830, 40, 70, 70}, "UI/Icons/silver");
    _followers = &followers;
    BtnUnlockChestNow = AddButton(sheet, {700, 900, 320, 120}, Gold, "OPEN NOW", "UI/Icons/gold");
    LblGoldForChestUnlock = AddText(sheet, {700, 1030, 320, 60}, "", Letters::Head, Plum);
}

}    // namespace UISystem
