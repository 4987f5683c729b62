/*
 * Collects log entries in a bounded list and draws a page of them over the game. The log listener
 * fills the list from the constructor on, whether or not the viewer is enabled; being active only
 * decides whether Draw is attached. One mutex guards the list, since entries may arrive from any
 * thread.
 */
#include "devtools/debug/log_viewer.h"

#include <deque>
#include <mutex>
#include <string>

#include "engine/core/log.h"
#include "engine/render/screen.h"
#include "engine/scene/scene_object.h"

struct LogViewer::Lines {
    static constexpr std::size_t Most = 2000, Longest = 2000;    // lines, bytes of one

    std::mutex Guard;
    std::deque<std::string> Latest;

    void Add(const Engine::LogEntry& entry) {
        std::string line = entry.Part + ": " + entry.Message;
        // A line of 2500 bytes keeps its first 2000 and gets the mark after them. This happens
        // before the lock, so other threads wait only for the push.
        if (line.size() > Longest) line.replace(Longest, std::string::npos, " (cut)");
        const std::scoped_lock lock(Guard);
        Latest.push_back(std::move(line));
        if (Latest.size() > Most) Latest.pop_front();
    }
    std::string NewestFirst(std::size_t skipped, std::size_t most) {
        const std::scoped_lock lock(Guard);
        std::string text;
        // With 45 lines, 10 skipped and 40 wanted, this yields the 35 that are left. Skipping past
        // the end yields an empty text, by which Draw knows that there is nothing further down.
        for (std::size_t i = skipped; i < std::min(skipped + most, Latest.size()); ++i)
            text += Latest[Latest.size() - 1 - i] + "\n";
        return text;
    }
};

// The listener shares ownership of the lines instead of capturing the viewer, so an entry being
// added while the viewer is destroyed still has a list to go to.
LogViewer::LogViewer()
    : _lines(std::make_shared<Lines>()),
      _listener(Engine::AddLogListener([lines = _lines](const Engine::LogEntry& entry) { lines->Add(entry); })) {}
LogViewer::~LogViewer() { Engine::RemoveLogListener(_listener); }

void LogViewer::OnActivated() { Engine::Widgets::OnDraw().Attach(Bind<&LogViewer::Draw>(this)); }
void LogViewer::OnDeactivated() { Engine::Widgets::OnDraw().Detach(Bind<&LogViewer::Draw>(this)); }

std::string LogViewer::Text() const {
    const std::scoped_lock lock(_lines->Guard);
    std::string text;
    for (const std::string& line : _lines->Latest) text += line + "\n";
    return text;
}

void LogViewer::Draw(Engine::Widgets& widgets) {
    constexpr std::size_t LinesOfPage = 40, Step = 10;
    Vector2 corner{Screen::Width() - ButtonSize.X, Screen::Height() * 0.2f};
    const auto button = [&](const char* sign, bool isEnabled = true) {
        const bool isPressed = widgets.Button(Rect::FromSize(corner, ButtonSize), sign, isEnabled);
        corner.Y += ButtonSize.Y;
        return isPressed;
    };
    if (_isOpen) {
        const Rect page{{0, 0}, {corner.X, float(Screen::Height())}};
        const std::string text = _lines->NewestFirst(_skipped, LinesOfPage);
        widgets.Box(page);
        widgets.Label(page, text);
    }
    if (button(_isOpen ? "►" : "◄")) _isOpen = !_isOpen;
    if (!_isOpen) return;
    // Unsigned, so it must not drop below 0. It starts there and moves by Step both ways, and the
    // button is disabled at 0.
    if (button("▲", _skipped > 0)) _skipped -= Step;
    if (button("▼", !_lines->NewestFirst(_skipped + Step, 1).empty())) _skipped += Step;
}

void ReporterExtension::OnCreated() {
    Reporter = Host().Find<LogViewer>();
    if (!Reporter) return;
    const float size = Screen::Width() >= 1000 ? 48 : 32;
    Reporter->ButtonSize = {size, size};
}

void ReporterExtension::Update() {
    if (Reporter && Reporter->IsEnabled() != Enable) Reporter->SetEnabled(Enable);
}
