#include "devtools/debug/log_viewer.h"

#include <deque>
#include <mutex>
#include <string>

#include "engine/core/log.h"
#include "engine/render/screen.h"
#include "engine/scene/scene_object.h"

struct LogViewer::Lines {
    static constexpr std::size_t Most = 30;

    std::mutex Guard;
    std::deque<std::string> Latest;

    void Add(const Engine::LogEntry& entry) {
        const std::scoped_lock lock(Guard);
        Latest.push_back(entry.Part + ": " + entry.Message);
        if (Latest.size() > Most) Latest.pop_front();
    }
};

void LogViewer::OnActivated() {
    _lines = std::make_shared<Lines>();
    _listener = Engine::AddLogListener([lines = _lines](const Engine::LogEntry& entry) { lines->Add(entry); });
    Engine::Widgets::OnDraw().Attach(Bind<&LogViewer::Draw>(this));
}

void LogViewer::OnDeactivated() {
    Engine::Widgets::OnDraw().Detach(Bind<&LogViewer::Draw>(this));
    Engine::RemoveLogListener(_listener);
    _lines = nullptr;
}

std::string LogViewer::Text() const {
    std::string text;
    if (!_lines) return text;
    const std::scoped_lock lock(_lines->Guard);
    for (const std::string& line : _lines->Latest) text += line + "\n";
    return text;
}

void LogViewer::Draw(Engine::Widgets& widgets) {
    const Vector2 corner{Screen::Width() - ButtonSize.X, Screen::Height() * 0.2f};
    if (_isOpen) {
        const Rect page{{0, 0}, {corner.X, float(Screen::Height())}};
        std::string text;
        {
            const std::scoped_lock lock(_lines->Guard);
            for (auto line = _lines->Latest.rbegin(); line != _lines->Latest.rend(); ++line) text += *line + "\n";
        }
        widgets.Box(page);
        widgets.Label(page, text);
    }
    if (widgets.Button(Rect::FromSize(corner, ButtonSize), _isOpen ? "►" : "◄")) _isOpen = !_isOpen;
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
