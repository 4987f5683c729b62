#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/ui/label.h"
#include "engine/ui/light.h"
#include "ui/framework/controls/progress_bar_view.h"
#include "ui/kit/face_button.h"
#include "ui/kit/sheet.h"

namespace Kit {

// ---------------------------------------------------------------- letters and pictures

enum class Letters { Huge, Title, Head, Label, Tiny, Text };    // the last for sentences, without an outline

/// One line in the middle of its place, smaller when it is too long; the outline is that of the tone it stands on.
Ref<Engine::Label> AddText(SceneObject& parent, Box box, std::string_view words, Letters letters,
                           const Tone& ground = Plum);
Ref<Engine::Label> AddLeftText(SceneObject& parent, Box box, std::string_view words, Letters letters,
                               const Tone& ground = Plum);

/// For what a player calls himself: his whole name as long as it can be read, else its beginning.
void ShowAsName(Engine::Label& label);

/// What somebody says: dark letters for paper.
Ref<Engine::Label> AddSpeech(SceneObject& parent, Box box, std::string_view words, float size);

/// Undistorted. Paths are those below the textures, without the ending: "UI/Icons/gold".
Ref<Image> AddPicture(SceneObject& parent, Box box, std::string_view path);
Ref<Sprite> PictureAt(std::string_view path);

// ---------------------------------------------------------------- what holds other things

Ref<Plate> Wear(SceneObject& object, PlateStyle style);    // on the object itself
Ref<Plate> AddPlate(SceneObject& parent, Box box, PlateStyle style);
Ref<Plate> AddPanel(SceneObject& parent, Box box, const Tone& tone);
Ref<Plate> AddCard(SceneObject& parent, Box box, const Tone& tone);
/// The title on the upper edge of a panel.
Ref<Engine::Label> AddRibbon(SceneObject& parent, Box box, const Tone& tone, std::string_view title);
void DressRibbon(Engine::Label& title, const Tone& tone);
/// What stands in it follows each other, in the middle, however wide the texts are.
SceneObject& AddRow(SceneObject& parent, Box box, float spacing);
void AddRowPicture(SceneObject& row, std::string_view path, float side);
/// Sunk into a panel: what holds cards.
Ref<Plate> AddWell(SceneObject& parent, Box box);
/// Between two parts of a panel.
void AddLine(SceneObject& parent, Vector2 corner, float width);
/// What a cell of a list stands on, and its size. Its tone may change later: SetStyle(Row(Gold)) marks the player's
/// own.
Ref<Plate> AddListRow(SceneObject& cell, Vector2 size, const Tone& tone);
/// Cuts what is put into it to round corners.
SceneObject& AddRoundClip(SceneObject& parent, Box box, float rounding);

// ---------------------------------------------------------------- buttons

/// The one thing to do on a page.
Ref<FaceButton> AddPlayButton(SceneObject& parent, Box box, const Tone& tone, std::string_view words,
                              std::string_view picture = {});
/// With a sign before its words, such as a coin before a price. Small up to a height of 100.
Ref<FaceButton> AddButton(SceneObject& parent, Box box, const Tone& tone, std::string_view words,
                          std::string_view sign = {});
/// Beside the bowler on the home page. More pictures, tags, timers, badges and bars can be put on its face.
Ref<FaceButton> AddShortcut(SceneObject& parent, Box box, const Tone& tone, std::string_view picture = {},
                            std::string_view words = {});
/// A card that can be pressed; what it shows is put on its Face.
Ref<FaceButton> AddCardButton(SceneObject& parent, Box box, const Tone& tone);
Ref<FaceButton> AddSignButton(SceneObject& parent, Box box, const Tone& tone, std::string_view sign);
Ref<FaceButton> AddCloseButton(SceneObject& parent, Vector2 middle);
Ref<FaceButton> AddAvatar(SceneObject& parent, Box box, const Tone& tone, std::string_view picture);
Ref<Image> AvatarOn(const FaceButton& avatar);    // its picture

// ---------------------------------------------------------------- marks and figures

Ref<Engine::Label> AddBadge(SceneObject& parent, Vector2 middle, std::string_view number);    // how many wait
SceneObject& AddDot(SceneObject& parent, Vector2 middle);                                     // something is new
SceneObject& AddTick(SceneObject& parent, Vector2 middle);                                    // can be collected
Ref<Engine::Label> AddTag(SceneObject& parent, Box box, const Tone& tone, std::string_view words);
/// A clock and the days, hours and minutes of a countdown, each before its letter. The pill is 64 high and at least 274
/// wide.
std::vector<Ref<Engine::Label>> AddDaysLeft(SceneObject& pill);
/// A sum with its sign, and room for a button that buys more.
Ref<Engine::Label> AddPurse(SceneObject& parent, Box box, std::string_view sign);
/// A sum with its sign, in the middle of its place.
Ref<Engine::Label> AddPrice(SceneObject& parent, Box box, std::string_view sign, std::string_view sum,
                            const Tone& ground = Plum);
Ref<FaceButton> AddPlus(SceneObject& parent, Vector2 middle);
/// As wide as the time that they show, around a point of their parent.
Ref<Engine::Label> AddTimer(SceneObject& parent, Vector2 middle, bool hasClock = true);
Ref<Engine::Label> AddTimeTag(SceneObject& parent, Vector2 middle, const Tone& tone);

Ref<UIProgressBarView> AddBar(SceneObject& parent, Box box, const Tone& tone);
/// What waits at a share of the bar.
Ref<Plate> AddMark(UIProgressBarView& bar, float share, const Tone& tone, std::string_view picture);

// ---------------------------------------------------------------- light

Ref<Glow> AddGlow(SceneObject& parent, Box box, Color tint, float strength = 1);
Ref<Rays> AddRays(SceneObject& parent, Box box, Color tint, float strength = 1);
Ref<Glow> AddFloorShadow(SceneObject& parent, Box box);
/// Colours over all of the parent, by their share of the height from its top.
struct TintStop {
    float Share;
    Color Tint;
};
void AddTint(SceneObject& parent, const std::vector<TintStop>& stops);

/// A thing that one owns or wins, on the light of its rarity.
Ref<Engine::Label> AddItem(SceneObject& parent, Box box, const Tone& rarity, std::string_view picture,
                           std::string_view amount);

/// Presses the point, and moves from there by the way, again and again.
SceneObject& AddHand(SceneObject& parent, Vector2 tip, Vector2 way = {});

/// A line of news, as wide as its words, around a point of its parent.
Ref<Engine::Label> AddToast(SceneObject& parent, Vector2 middle, std::string_view picture, std::string_view words);

}    // namespace Kit
