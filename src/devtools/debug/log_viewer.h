#pragma once

#include <memory>

#include "engine/scene/component.h"
#include "engine/ui/widgets.h"

/// A button that opens the log over the game. It collects from its creation on; switched off it only draws nothing.
class LogViewer : public Component {
public:
    Vector2 ButtonSize{32, 32};

    LogViewer();
    ~LogViewer() override;

    void OnActivated() override;
    void OnDeactivated() override;

    /// What it has collected, oldest line first: what a player sends when something went wrong.
    std::string Text() const;

private:
    void Draw(Engine::Widgets& widgets);

    struct Lines;    // written to by any thread
    const std::shared_ptr<Lines> _lines;
    const int _listener;
    bool _isOpen = false;
    std::size_t _skipped = 0;    // newest lines above the page
};

/// Switches the log viewer beside it.
class ReporterExtension : public Component {
public:
    static inline bool Enable = false;

    Handle<LogViewer> Reporter;

    void OnCreated() override;
    void Update() override;
};
