#include "common/constants.h"
#include "gameplay/looks/visual_configs.h"
#include "match_flow/windows/post_game_window.h"
#include "ui/kit/movement.h"
#include "ui/kit/window.h"

using namespace Kit;

namespace UISystem {

Ref<PostGameUserPic> PostGameUserPic::Add(SceneObject& sheet, bool isPlayer) {
    SceneObject& root = AddArea(sheet, {isPlayer ? 0.0f : 700, 160, 380, 520}, isPlayer ? "Player" : "Opponent");
    const Ref<PostGameUserPic> who = root.Add<PostGameUserPic>();
    who->_face = AddShortcut(root, {72, 130, 236, 236}, Grey);
    who->_face->Command().OnClick().Attach(Bind<&PostGameUserPic::OnClicked>(who.Get()));
    SceneObject& round = AddRoundClip(who->_face->Face->Host(), {14, 14, 208, 208}, 36);
    AddLayer(round, "Ground").Add<Image>()->SetTint(Night.Middle);
    who->ImgAvatar = AddPicture(round, {0, 0, 208, 208}, "Avatars/avatar_1");
    who->ObjCrown = &AddPicture(root, {98, 8, 184, 150}, "UI/Icons/crown")->Host();
    who->LblNick = AddText(root, {10, 378, 360, 70}, "", Letters::Head, Plum);
    ShowAsName(*who->LblNick);
    SceneObject& rating = AddRow(root, {10, 446, 360, 56}, 8);
    AddRowPicture(rating, "UI/Icons/trophy", 52);
    who->LblPreviousRating = AddText(rating, {0, 0, 110, 56}, "", Letters::Label, Plum);
    who->LblPreviousRating->SetTint(SoftLetters);
    AddRowPicture(rating, "UI/Icons/arrow_right", 36);
    who->LblCurrentRating = AddText(rating, {0, 0, 110, 56}, "", Letters::Head, Plum);
    who->LblCurrentRating->SetTint(WarmLetters);
    who->LblScore = AddText(sheet, {isPlayer ? 310.0f : 550, 330, 220, 180}, "", Letters::Huge, Plum);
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
    SceneObject& result =
        AddArea(AddSheet(root, Edge::Top), {0, 108, 1080, 800}, "Result");    // below the quests' news
    LblResult = AddText(result, {40, 16, 1000, 190}, "", Letters::Huge, Plum);
    LblResult->SetSize(140);
    ComeIn(LblResult->Host(), Way::PopsUp);
    UserPanelPlayer = PostGameUserPic::Add(result, true);
    UserPanelOpponent = PostGameUserPic::Add(result, false);
    // A patch on the player's picture, which cannot be taken for a button.
    Sponsor = SponsorFrame::Add(result, {34, 424, 108, 108}, {30, 4, 0, 4, 5, 8}, 8);
    Sponsor->Host().SetLocalAngles({0, 0, 8});
    Sponsor->Host().SetActive(false);
    PlayerScore = Game::FrameMonitorRow::Add(result, {36, 672, 488, 116}, Lagoon);
    OpponentScore = Game::FrameMonitorRow::Add(result, {556, 672, 488, 116}, Wine);
    SceneObject& sheet = AddSheet(root, Edge::Middle);
    LayOutChest(sheet);
    LayOutGains(sheet);
    LayOutWaysOn(sheet);
    // What they say hangs below their scores, over all that has been won.
    SceneObject& said = AddArea(AddSheet(root, Edge::Top), {0, 108, 1080, 800}, "Said");
    EmojiChatOutput = Game::InGameEmojiChatOutput::Add(said, {84, 804}, {996, 804});
    EmojiChatPlayerInput =
        Game::InGameEmojiChatPlayerInput::Add(sheet, {902, 1672}, AddSheet(root, Edge::Middle), 1240);
}

void PostGameView::LayOutChest(SceneObject& sheet) {
    Chest = &AddLayer(sheet, "Chest");
    AddGlow(*Chest, {240, 740, 600, 600}, Gold.Middle);
    ImgChest = AddPicture(*Chest, {396, 900, 288, 288}, "Items/Chests/ItmIcons/win_rare_chest");
    ComeIn(ImgChest->Host(), Way::ShootsUp, 0.8f);
    ChestSale = &AddLayer(*Chest, "Sale");
    const Ref<FaceButton> unlock = AddButton(*ChestSale, {330, 1070, 420, 110}, Gold, "0", "UI/Icons/gold");
    unlock->SetPaying();
    BtnUnlockChestNow = unlock;
    LblGold = AddPurse(*ChestSale, {60, 1114, 240, 76}, "UI/Icons/gold");
    LblOwnSilver = AddPurse(*ChestSale, {780, 1114, 240, 76}, "UI/Icons/silver");
}

/// The followers with their silver and the stars, in one line; after a win the sum of the silver stands above it.
void PostGameView::LayOutGains(SceneObject& sheet) {
    _gains = &AddPanel(sheet, {60, 1196, 960, 392}, Plum)->Host();
    ComeIn(*_gains, Way::Grows, 0.5f);
    _sum = &AddLayer(*_gains, "Sum");
    AddPicture(*_sum, {120, 20, 184, 184}, "Items/Currency/ICN_coins_silver_5");
    LblSilver = AddText(*_sum, {320, 30, 480, 160}, "", Letters::Huge, Plum);
    LblSilver->SetTint(WarmLetters);
    LblSilver->Host().Add<CountsUp>()->StartsAtZero = true;

    _followers = &AddArea(*_gains, {36, 222, 888, 134}, "Followers");
    _hearts = &AddLayer(*_followers, "Hearts");
    AddWell(*_hearts, {0, 0, 640, 134});
    AddPicture(*_hearts, {18, 22, 90, 90}, "UI/Icons/heart");
    BarFamePoints = AddBar(*_hearts, {118, 42, 300, 50}, Pink);
    LblFollowersSilver = AddText(*_hearts, {426, 22, 140, 90}, "", Letters::Title, Plum);
    AddPicture(*_hearts, {566, 36, 62, 62}, "UI/Icons/silver");
    _stars = &AddCard(*_followers, {664, 0, 224, 134}, Violet)->Host();
    AddPicture(*_stars, {14, 20, 88, 88}, "UI/Icons/star");
    LblRewardPoints = AddText(*_stars, {102, 20, 112, 88}, "", Letters::Title, Violet);
}

void PostGameView::LayOutWaysOn(SceneObject& sheet) {
    const Ref<FaceButton> again = AddPlayButton(sheet, {150, 1328, 780, 244}, Gold, "");
    AddPicture(again->Face->Host(), {84, 12, 206, 204}, "Items/Currency/ICN_coins_silver_5");
    LblSilverFromAd = AddText(again->Face->Host(), {330, 22, 370, 190}, "", Letters::Huge, Gold);
    LblSilverFromAd->SetSize(150);
    AddPicture(again->Face->Host(), {662, -34, 160, 130}, "UI/Ads/PTN_ad");
    ComeIn(again->Host(), Way::PopsUp, 0.8f);
    BtnLoseAd = again;
    ComeIn(AddGlow(sheet, {120, 1560, 840, 360}, Green.Middle, 0.45f)->Host(), Way::Fades, 1.2f);
    BtnMainMenu = AddPlayButton(sheet, {226, 1660, 628, 170}, Green, "CONTINUE");
    ComeIn(BtnMainMenu->Host(), Way::PopsUp, 1.2f);
}

namespace {
void Put(SceneObject& part, Box box) {
    Rectangle::On(part)->Place({0, 1}, {box.Left, -box.Top}, {box.Width, box.Height});
}
}    // namespace

void PostGameView::ShowFollowers(bool hasSome) {
    _hearts->SetActive(hasSome);
    Put(*_stars, {664, hasSome ? 0.0f : -174, 224, 134});    // beside the sum, which then stands alone
    Put(LblSilver->Host(), {320, 30, hasSome ? 480.0f : 360, 160});
    _hasFollowers = hasSome;
}

void PostGameView::ShowEnding(bool isWon, bool isLost) {
    Put(*_gains, isLost ? Box{60, 1112, 960, 174} : Box{60, 1196, 960, 392});    // below what they say
    if (!_hasFollowers) Put(*_gains, {60, 1280, 960, 226});                      // only the sum and the stars
    Put(*_followers, {36, isLost ? 20.0f : 222, 888, 134});
    _gains->SetActive(true);
    _sum->SetActive(!isLost);
    Light->SetActive(isWon);
    Chest->SetActive(isWon);
    ChestSale->SetActive(false);
    LblResult->SetTint(isWon ? WarmLetters : Color::White());
    LblResult->SetOutline(isWon ? 16 : 9, isWon ? Gold.Outline : Plum.Outline, 8);
    ShowWayOn(isLost ? "CONTINUE" : "COLLECT", Green);
}

void PostGameView::FlyFollowersSilver() { FlyTo(LblFollowersSilver->Host(), LblSilver->Host(), "UI/Icons/silver", 6); }

void PostGameView::ShowWayOn(std::string_view words, const Tone& tone) {
    BtnMainMenu->Caption->SetText(words);
    BtnMainMenu->Caption->SetSize(words.size() > 7 ? 72 : 110);    // they keep to one line
    BtnMainMenu.Lock().As<FaceButton>()->Dress(tone, PlayRelief);
}

void PostGameView::OfferChest(std::int32_t price) {
    ChestSale->SetActive(true);
    BtnUnlockChestNow->Caption->SetText(std::to_string(price));
    ShowWayOn("SKIP REWARD", Blue);
}

}    // namespace UISystem
