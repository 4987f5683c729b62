#pragma once

/// A frame hears of touches when it begins, but fingers do not wait for frames.
namespace Engine::TouchMoment {

/// Game seconds from the last frame to the touch that is told just now. 0 when nobody knows.
float AfterLastFrame();
/// The window says it before each touch. Not later than the present frame.
void Set(float seconds);

}    // namespace Engine::TouchMoment
