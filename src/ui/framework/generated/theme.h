#pragma once

#include <string>
#include <string_view>

#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "ui/framework/generated/shapes.h"

/// How the game's generated windows look. One place for colours, shapes, letters and distances.
namespace Theme {

// Colours.
inline constexpr Color Night = Color::FromHex(0x151a3a);    // behind everything
inline constexpr Color Page = Color::FromHex(0x232a5c);
inline constexpr Color PageTop = Color::FromHex(0x3b2f7a);
inline constexpr Color Panel = Color::FromHex(0x2f3877);
inline constexpr Color PanelTop = Color::FromHex(0x434fa0);
inline constexpr Color Header = Color::FromHex(0x5a45d8);
inline constexpr Color HeaderTop = Color::FromHex(0x8a6dff);
inline constexpr Color Inset = Color::FromHex(0x1f2655);    // blocks and tracks inside a panel
inline constexpr Color Line = Color::FromHex(0x5a67bd);
inline constexpr Color Text = Color::FromHex(0xffffff);
inline constexpr Color SoftText = Color::FromHex(0xc3caf2);
inline constexpr Color Blue = Color::FromHex(0x3d7bff);
inline constexpr Color Green = Color::FromHex(0x2fbf63);
inline constexpr Color Red = Color::FromHex(0xe8505b);
inline constexpr Color Gold = Color::FromHex(0xffb627);
inline constexpr Color Amber = Color::FromHex(0xe58d0a);    // gold that white letters can be read on

// Distances, in units of a screen of 1080 × 1920.
inline constexpr float Gap = 20, Margin = 36;
inline constexpr float TitleSize = 56, TextSize = 36, SmallSize = 28;

/// The sign for what an element's name speaks of, or none.
const Ref<Sprite>& SignFor(std::string_view name);
/// For a picture that the game has not set yet: its sign, or a coloured tile.
const Ref<Sprite>& TileFor(std::string_view name);

/// An element of this size at a place of its parent; the anchor is the corner or middle from which it is measured.
SceneObject& AddArea(SceneObject& parent, std::string name, Vector2 anchor, Vector2 position, Vector2 size);
/// A line of text that the game will fill, measured from the middle of its parent.
Ref<Label> AddText(SceneObject& parent, std::string name, Vector2 position, Vector2 size, float letters,
                   Color tint = Text, bool isBold = true);

/// Adds an image to the object.
Ref<Image> Paint(SceneObject& object, Shape shape, Color tint);
Ref<Image> PaintShaded(SceneObject& object, Shape shape, Color bottom, Color top);
/// In this colour, lit from above.
Ref<Image> PaintGlossy(SceneObject& object, Shape shape, Color color);
/// A shaded panel with its edge and a soft shadow, behind the element's other children.
void AddPanel(SceneObject& object, Color bottom, Color top);

/// Covers the object with the soft lights that pages stand before.
void AddBackdrop(SceneObject& object);

/// Puts a hand on the object: its fingertip presses there and moves by `way`, again and again.
void AddHand(SceneObject& object, Vector2 way);

/// Adds a label in the game's letters.
Ref<Label> Write(SceneObject& object, std::string_view text, float size, Color tint = Text, bool isBold = false);

/// The colour of a button by what its name says: green to agree, red to refuse, gold to buy.
Color ButtonColor(std::string_view name);
/// "_btnBuyForGold" and "BtnBuyForGold" become "Buy for gold".
std::string Wording(std::string_view fieldName);

}    // namespace Theme
