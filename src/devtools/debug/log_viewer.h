#pragma once

#include <memory>

#include "engine/scene/component.h"
#include "engine/ui/widgets.h"

/// A button that opens the latest lines of the log over the game.
class LogViewer : public Component {
public:
    Vector2 ButtonSize{32, 32};

    void OnActivated() override;
    void OnDeactivated() override;

    /// The latest lines as a text, oldest first: what a player sends when something went wrong. Empty while switched
    /// off.
    std::string Text() const;

private:
    void Draw(Engine::Widgets& widgets);

    struct Lines;                     // written to by any thread
    std::shared_ptr<Lines> _lines;    // while it is switched on
    int _listener = 0;
    bool _isOpen = false;
};

/// Switches the log viewer beside it.
class ReporterExtension : public Component {
public:
    static inline bool Enable = false;

    Handle<LogViewer> Reporter;

    void OnCreated() override;
    void Update() override;
};
