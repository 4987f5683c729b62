#pragma once

#include "engine/core/text.h"
#include "icon_brush.h"
#include "icons.h"

// What the icons are put together from, and the colours that they share.

constexpr Color Hex(unsigned rgb, float alpha = 1) { return Color::FromHex(rgb, alpha); }
inline const Color White = Hex(0xffffff), Cream = Hex(0xfff4df), Red = Hex(0xe23b3b), Blue = Hex(0x3d7bff),
                   Green = Hex(0x2fbf63), Gold = Hex(0xffc12e), DeepGold = Hex(0xe8860f), Silver = Hex(0xdfe6f5),
                   DeepSilver = Hex(0x8e9cc0), Bronze = Hex(0xe09a5c), DeepBronze = Hex(0x9c5a2c), Wood = Hex(0xa8683a),
                   DarkWood = Hex(0x6f3f22), Violet = Hex(0x9a5cf0), Ink = Hex(0x2a2f55), Skin = Hex(0xf3bd94),
                   Diamond = Hex(0x7fe6ff);

constexpr int Small = 256, Large = 384;    // those that fill a third of the screen when they are won

// Signs that also stand inside other icons, about two units high.
IconBrush::Shape Crown(float size = 1);
IconBrush::Shape Arrow(float degrees);
IconBrush::Shape Heart();
IconBrush::Shape Bolt();
IconBrush::Shape Question();

void Coin(IconBrush& brush, Vector2 at, float size, Color light, Color deep);
Ref<Picture> Coins(int count, Color light, Color deep);    // 1…6; the last is a purse
Ref<Picture> Chest(Color body, Color trim, float size, int gems);
Ref<Picture> CardPicture(Color color, int count);
Ref<Picture> Trophy();
enum class Hairdo { Short, Long, Cap, Curls, Bun, Grizzled };
Ref<Picture> Bowler(Color back, Color hair, Color shirt, Color skin, Hairdo hairdo, bool isRound = true);
Ref<Picture> Medal(Color light, Color deep, Color ribbon, const IconBrush::Shape& sign);
/// A painted ball, seen in a studio.
void BallPicture(IconBrush& brush, Vector2 at, float radius, Color color, const Picture* paint);
const Picture* PaintOfBall(const Text& name);
/// What hangs over the pins of a hall, and its colour at a point: 0…1 from the upper left corner.
const Picture& MuralOf(int hall);
Color MuralAt(const Picture& mural, Vector2 at);

// The lists, by theme.
void AddBalls(IconList& to);
void AddGear(IconList& to);
void AddRewards(IconList& to);
void AddChests(IconList& to);
void AddSeason(IconList& to);
void AddFaces(IconList& to);
void AddPeople(IconList& to);
void AddPlaces(IconList& to);
void AddSigns(IconList& to);
void AddWheel(IconList& to);
