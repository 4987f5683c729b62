#include "engine/render/in_parallel.h"

#include <algorithm>
#include <atomic>
#include <thread>
#include <vector>

namespace Engine {

void InParallel(int count, int threads, const std::function<void(int item)>& work) {
    if (threads == AllHands) threads = std::clamp(int(std::thread::hardware_concurrency()), 1, 8);
    std::atomic<int> next = 0;
    const auto takeItems = [&] {
        for (int item = next++; item < count; item = next++) work(item);
    };
    std::vector<std::jthread> helpers;
    for (int i = 1; i < std::min(threads, count); ++i) helpers.emplace_back(takeItems);
    takeItems();
}

}    // namespace Engine
