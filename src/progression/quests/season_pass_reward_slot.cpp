/*
 * Builds one reward card of the season pass and redraws it for each state. Add creates all the
 * pieces once, with empty words and pictures, and Setup then fills them and chooses by status and
 * purchase which ones show. Setup ends in Dress, which picks the colour and says whether the card
 * can be pressed. ShowWaiting goes on top of a finished Setup, and the next Setup undoes it, so a
 * card can be filled again and again without keeping anything from its last reward.
 */
#include "progression/quests/season_pass_reward_slot.h"

#include "ui/kit/pieces.h"

using namespace Kit;

namespace UISystem {

namespace {

// Across the free card the picture takes 16 to 184 and the words 186 to 388, which leaves the same
// edge of 16 on the right.
constexpr Vector2 Size{404, 196};
constexpr float PictureSide = 168, Edge = 16, TextWidth = 202;

/// The words stand above the button when there is one.
constexpr Box TextBox(bool isPremium, bool isAboveButton) {
    const float left = isPremium ? 20.0f : Edge + PictureSide + 2;
    // Above the button the words end at 97, and the button begins at 108.
    return isAboveButton ? Box{left, 5, TextWidth, 92} : Box{left, 20, TextWidth, 152};
}

}    // namespace

Ref<SeasonPassRewardSlot> SeasonPassRewardSlot::Add(SceneObject& row, float left, bool isPremium) {
    SceneObject& object = AddArea(row, {left, 15, Size.X, Size.Y}, "Slot");
    const Ref<SeasonPassRewardSlot> slot = object.Add<SeasonPassRewardSlot>();
    slot->_isPremium = isPremium;
    // Both handles hold the same button: BtnPrize is what listeners use, _button gives Dress
    // access to the face.
    slot->BtnPrize = slot->_button = AddShortcut(object, {0, 0, Size.X, Size.Y}, Plum);
    SceneObject& face = slot->_button->Face->Host();

    const float picture = isPremium ? Size.X - Edge - PictureSide : Edge;
    SceneObject& shine = AddRoundClip(face, Box{0, 0, Size.X, Size.Y}.Shrunk(5), 28);
    // The clip begins 5 inside the face, so the rays centre on the picture: downwards -127 + 220 +
    // 5 = 98, which is also 14 + 84.
    slot->_rays = AddRays(shine, {picture + PictureSide / 2 - 225, -127, 440, 440}, Cream.Middle);
    slot->ObjShine = &shine;
    slot->ImgIcon = AddPicture(face, {picture, 14, PictureSide, PictureSide}, "");
    slot->LblTitle = AddText(face, TextBox(isPremium, false), "", Letters::Head);
    slot->LblTitle->SetSize(36);
    slot->LblSubtitle = AddText(face, {TextBox(isPremium, false).Left, 148, TextWidth, 36}, "", Letters::Tiny);
    slot->LblSubtitle->SetTint(WarmLetters);

    const Box button{TextBox(isPremium, true).Left, 108, TextWidth, 72};
    // Only a plate that looks like a button; the press belongs to the whole card.
    SceneObject& collect = AddPlate(face, button, Raised(Green, SmallButtonRelief))->Host();
    AddText(collect, {10, 0, TextWidth - 20, 68}, "COLLECT", Letters::Label, Green)->SetSize(34);
    slot->ObjCollectButton = &collect;
    // Stands where the words are, since Setup hides the title of a received reward.
    slot->ObjDoneSign = &AddPicture(face, {isPremium ? 46.0f : 234.0f, 36, 124, 124}, "UI/Icons/check")->Host();
    slot->ObjLockedBack = &AddPicture(face, {326, -18, 84, 84}, "UI/Icons/lock")->Host();
    return slot;
}

void SeasonPassRewardSlot::Setup(const Text& id, const Client::RewardLook& look, RewardStatus status,
                                 bool isPurchased) {
    Id = id;
    Status = status;
    // A reached reward of an unbought track is not collectable: it shines at 0.3 instead of 0.75,
    // wears the lock and has no button.
    const bool canCollect = status == RewardStatus::NotReceived && isPurchased;
    const bool isReceived = status == RewardStatus::Received;
    LblTitle->SetText(look.Title);
    LblTitle->Host().SetActive(!isReceived);
    const Box text = TextBox(_isPremium, canCollect);
    // The title moves up when the button shows. The offset counts upwards from the top left
    // corner, hence the minus.
    LblTitle->Area().Place({0, 1}, {text.Left, -text.Top}, {text.Width, text.Height});
    LblSubtitle->SetText(look.Subtitle);
    LblSubtitle->Host().SetActive(status == RewardStatus::NotOpened);
    ImgIcon->SetSource(look.Icon);
    ImgIcon->Host().SetActive(bool(look.Icon));
    ImgIcon->SetAlpha(isReceived ? 0.45f : 1.0f);
    ObjShine->SetActive(status == RewardStatus::NotReceived);
    _rays->SetAlpha(canCollect ? 0.75f : 0.3f);
    ObjDoneSign->SetActive(isReceived);
    ObjLockedBack->SetActive(!isPurchased);
    ObjCollectButton->SetActive(canCollect);
    // Comes last because Dress reads the Status stored above.
    Dress(isPurchased);
}

// Violet is left for a reward that is reached but whose track is not bought.
void SeasonPassRewardSlot::Dress(bool isPurchased) {
    const Tone& tone = Status == RewardStatus::Received    ? Night
                       : Status == RewardStatus::NotOpened ? Plum
                       : isPurchased                       ? Gold
                                                           : Violet;
    LblTitle->SetOutline(4.5f, tone.Outline, 2);
    _button->SetEnable(Status != RewardStatus::Received);
    _button->Dress(tone, CardRelief);
    if (Status == RewardStatus::Received) _button->Face->SetStyle(Raised(Night, CardRelief));    // done, not grey
}

// Leaves Status as it is, so only the look changes until the next Setup.
void SeasonPassRewardSlot::ShowWaiting() {
    _button->SetEnable(false);
    ObjCollectButton->SetActive(false);
}

}    // namespace UISystem
