#pragma once

#include <chrono>
#include <functional>

/// Everything of the game runs on one main thread. Other threads hand their results over here.
namespace Engine::MainThread {

/// The calling thread becomes the main thread; programs and tests do this first.
void Adopt();
bool IsCurrent();

/// Runs the work on the main thread, later, in the order posted. Any thread may post.
void Post(std::function<void()> work);

/// Runs what has been posted up to now; the frame loop calls it once a frame. An error in one piece
/// of work is logged and the rest goes on. False when there was nothing to do.
bool RunPosted();

/// Sleeps until something is posted, at the longest until then.
void WaitForPosted(std::chrono::steady_clock::time_point atMostUntil);

}    // namespace Engine::MainThread

namespace MainThread = Engine::MainThread;
