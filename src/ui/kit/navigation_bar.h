#pragma once

#include <vector>

#include "ui/kit/pieces.h"

namespace Kit {

/// The pages of the menu along the lower edge of its sheet; the open one is wider, taller and lit.
class NavigationBar : public BaseView {
public:
    struct Page {
        std::string_view Picture, Name;
    };
    static Ref<NavigationBar> Add(SceneObject& sheet, const std::vector<Page>& pages);

    std::vector<Handle<UIButton>> BtnPages;
    void Open(int page);
    /// A spot on the upper right corner of its picture, wherever that is.
    SceneObject& AddMark(int page, const Tone& tone);

private:
    struct Entry {
        Handle<Plate> Gap, Light;
        Handle<Image> Picture;
        Handle<Engine::Label> Name;
    };
    std::vector<Entry> _entries;
};

}    // namespace Kit
