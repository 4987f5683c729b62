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
    AddPlate(root, {72, 130, 236, 236}, Raised(isPlayer ? Blue : Pink, CardRelief));
    who->ImgAvatar = AddPicture(AddRoundClip(root, {84, 142, 212, 212}, 30), {0, 0, 212, 212}, "Avatars/avatar_1");
    who->ObjCrown = &AddPicture(root, {98, 8, 184, 150}, "UI/Icons/crown")->Host();
    who->LblNick = AddText(root, {10, 374, 360, 70}, "", Letters::Head, Plum);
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

void PostGameUserPic::Setup(const Text& nick, const Text& avatar, int rating, int previousRating) {
    LblNick->SetText(nick.IsBlank() ? Text(Game::Constants::DEFAULT_NICK) : nick);
    LblCurrentRating->SetText(std::to_string(rating));
    LblPreviousRating->SetText(std::to_string(previousRating));
    const auto* look = Game::LocalConfigHolder::Default()->VisualPlayerConfig->GetAvatarData(avatar);
    if (look) ImgAvatar->SetSource(look->AvatarTexture);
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

    const Ref<FaceButton> again = AddPlayButton(sheet, {150, 1190, 780, 230}, Gold, "", "UI/Ads/PTN_ad");
    LblSilverFromAd = AddText(again->Face->Host(), {300, 30, 440, 160}, "", Letters::Huge, Gold);
    BtnLoseAd = again;
    AddGlow(sheet, {120, 1560, 840, 360}, Green.Middle, 0.45f);
    BtnMainMenu = AddPlayButton(sheet, {226, 1660, 628, 170}, Green, "CONTINUE");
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

    AddPanel(sheet, {60, 1440, 960, 150}, Plum);
    AddPicture(sheet, {90, 1468, 92, 92}, "UI/Icons/heart");
    BarFamePoints = AddBar(sheet, {200, 1488, 470, 52}, Pink);
    LblFollowersSilver = AddText(sheet, {690, 1470, 190, 90}, "", Letters::Title, Plum);
    AddPicture(sheet, {890, 1480, 70, 70}, "UI/Icons/silver");
    BtnUnlockChestNow = AddButton(sheet, {700, 900, 320, 120}, Gold, "OPEN NOW", "UI/Icons/gold");
    LblGoldForChestUnlock = AddText(sheet, {700, 1030, 320, 60}, "", Letters::Head, Plum);
}

}    // namespace UISystem
