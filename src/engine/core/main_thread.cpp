/*
 * Queues work from any thread for the main thread. Post adds under g_mutex and wakes a waiter,
 * WaitForPosted sleeps but leaves the queue alone, and RunPosted empties it.
 */
#include "engine/core/main_thread.h"

#include <atomic>
#include <condition_variable>
#include <exception>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/core/log.h"

namespace Engine::MainThread {
namespace {

std::atomic<std::thread::id> g_mainThread = std::this_thread::get_id();
std::mutex g_mutex;
std::vector<std::function<void()>> g_posted;
std::condition_variable g_hasPosted;

}    // namespace

void Adopt() { g_mainThread = std::this_thread::get_id(); }
bool IsCurrent() { return std::this_thread::get_id() == g_mainThread.load(); }

void Post(std::function<void()> work) {
    {
        std::lock_guard lock(g_mutex);
        g_posted.push_back(std::move(work));
    }
    g_hasPosted.notify_one();
}

void WaitForPosted(std::chrono::steady_clock::time_point atMostUntil) {
    std::unique_lock lock(g_mutex);
    // The condition is checked before sleeping, so work posted earlier is not missed, and again
    // after a false wake-up.
    g_hasPosted.wait_until(lock, atMostUntil, [] { return !g_posted.empty(); });
}

bool RunPosted() {
    std::vector<std::function<void()>> works;
    {
        std::lock_guard lock(g_mutex);
        // Taking the whole queue lets work run unlocked; what it posts itself waits for the next
        // call.
        works.swap(g_posted);
    }
    for (auto& work : works) {
        try {
            work();
        } catch (const std::exception& error) {
            LogError("main thread", "posted work failed: ", error.what());
        }
    }
    return !works.empty();
}

}    // namespace Engine::MainThread
