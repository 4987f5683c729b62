#pragma once

#include <functional>

namespace Engine {

constexpr int AllHands = 0;    // as many threads as the machine has processors, 8 at most

/// Does work(0) to work(count - 1), in any order, on several threads. This one is among them and waits for the others.
void InParallel(int count, int threads, const std::function<void(int item)>& work);

}    // namespace Engine
