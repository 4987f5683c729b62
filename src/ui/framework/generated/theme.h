#pragma once

#include <string>
#include <string_view>

#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/plate.h"
#include "ui/framework/generated/shapes.h"
#include "ui/kit/tones.h"

/// How the game's generated windows look: they wear the plates and colours of ui/kit.
namespace Theme {

// Colours.
inline constexpr Color Night = Kit::Night.Foot;    // behind everything
inline constexpr Color Panel = Kit::Plum.Bottom;
inline constexpr Color PanelTop = Kit::Plum.Top;
inline constexpr Color Inset = Kit::Plum.Foot;    // blocks and tracks inside a panel
inline constexpr Color Line = Kit::Plum.Edge;
inline constexpr Color Text = Color::White();
inline constexpr Color SoftText = Kit::SoftLetters;
inline constexpr Color Blue = Kit::Blue.Middle;
inline constexpr Color Green = Kit::Green.Middle;
inline constexpr Color Red = Kit::Red.Middle;
inline constexpr Color Gold = Kit::Gold.Middle;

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

/// Adds an image to the object. A button is a plate of the tone that has this colour.
Ref<Image> Paint(SceneObject& object, Shape shape, Color tint);
Ref<Image> PaintShaded(SceneObject& object, Shape shape, Color bottom, Color top);
Ref<Engine::Plate> Wear(SceneObject& object, Engine::PlateStyle style);
/// A shaded panel with its edge and a soft shadow, behind the element's other children.
void AddPanel(SceneObject& object, const Kit::Tone& tone);

/// Covers the object with the soft lights that pages stand before.
void AddBackdrop(SceneObject& object, const Kit::Tone& tone);

/// Puts a hand on the object: its fingertip presses there and moves by `way`, again and again.
void AddHand(SceneObject& object, Vector2 way);

/// Adds a label in the game's letters.
Ref<Label> Write(SceneObject& object, std::string_view text, float size, Color tint = Text, bool isBold = false);

/// The colour of a button by what its name says: green to agree, red to refuse, gold to buy.
const Kit::Tone& ButtonTone(std::string_view name);
/// What a window is about, by the name of its view.
const Kit::WindowKind& KindOf(std::string_view name);
/// The outline of letters that stand on this tone.
void Outline(Label& label, const Kit::Tone& ground);
/// "_btnBuyForGold" and "BtnBuyForGold" become "Buy for gold".
std::string Wording(std::string_view fieldName);

}    // namespace Theme
