#include "engine/render/ogre/imgui_widgets.h"

#include <SDL_keycode.h>
#include <imgui.h>

#include <algorithm>
#include <filesystem>
#include <vector>

#include "engine/core/log.h"
#include "engine/scene/time.h"
#include "engine/ui/font.h"

namespace Engine {

namespace {

constexpr std::pair<int, ImGuiKey> Keys[] = {
    {SDLK_LEFT, ImGuiKey_LeftArrow},
    {SDLK_RIGHT, ImGuiKey_RightArrow},
    {SDLK_HOME, ImGuiKey_Home},
    {SDLK_END, ImGuiKey_End},
    {SDLK_DELETE, ImGuiKey_Delete},
    {SDLK_BACKSPACE, ImGuiKey_Backspace},
    {SDLK_RETURN, ImGuiKey_Enter},
    {SDLK_KP_ENTER, ImGuiKey_KeyPadEnter},
    {SDLK_a, ImGuiKey_A},
    {SDLK_c, ImGuiKey_C},
    {SDLK_v, ImGuiKey_V},
    {SDLK_x, ImGuiKey_X},
    {SDLK_z, ImGuiKey_Z},
};

/// A font that has signs as well as letters.
std::string FindFont() {
    for (const std::string& folder : FontSettings::Default().Folders) {
        std::error_code failed;
        for (const auto& file : std::filesystem::recursive_directory_iterator(folder, failed))
            if (file.path().filename() == "DejaVuSans.ttf") return file.path().string();
    }
    return {};
}

ImVec2 ToImGui(Vector2 v) { return {v.X, v.Y}; }

}    // namespace

struct ImGuiWidgets::Impl {
    ImGuiContext* Context = ImGui::CreateContext();
    std::string Font = FindFont();
    float FontSize = 0;
    Ref<Picture> Letters;
    std::vector<Rect> Covered, CoveredBefore;    // by controls, in this frame and the last one

    std::string Line;    // as the input line left it
    int LineNumber = 0;
    int SelectsFrom = -1;    // of the line, once it has the keyboard

    std::vector<bool*> Pressed, Released;    // since the last frame

    /// ImGui sees the state of a frame only: what is pressed and released within one is down until the next.
    void Press(bool& button, bool isDown) {
        std::erase(Released, &button);
        if (isDown) Pressed.push_back(&button);
        if (isDown || std::ranges::find(Pressed, &button) == Pressed.end())
            button = isDown;
        else
            Released.push_back(&button);
    }
    void EndFrame() {
        for (bool* button : std::exchange(Released, {})) *button = false;
        Pressed.clear();
    }

    void NeedFont(float size) {
        if (size == FontSize) return;
        FontSize = size;
        static constexpr ImWchar Ranges[] = {0x20,   0xff,   0x400,  0x4ff,  0x2010, 0x2030, 0x2190, 0x21ff,
                                             0x24d8, 0x24d8, 0x25a0, 0x25ff, 0x3007, 0x3007, 0};
        ImFontAtlas& fonts = *ImGui::GetIO().Fonts;
        fonts.Clear();
        if (Font.empty() || !fonts.AddFontFromFileTTF(Font.c_str(), size, nullptr, Ranges)) fonts.AddFontDefault();
        unsigned char* pixels = nullptr;
        int width = 0, height = 0;
        fonts.GetTexDataAsRGBA32(&pixels, &width, &height);
        Letters = Make<Picture>("developers' letters", width, height);
        Letters->Pixels.resize(std::size_t(width) * height);
        std::copy_n(reinterpret_cast<const std::uint32_t*>(pixels), Letters->Pixels.size(), Letters->Pixels.begin());
    }

    /// The sign itself, or one that the font has.
    std::string Shown(std::string_view text) const {
        std::string shown(text);
        for (const auto& [sign, letter, other] : {std::tuple{"〇", 0x3007, "○"}, {"ⓘ", 0x24d8, "i"}}) {
            if (ImGui::GetFont()->FindGlyphNoFallback(ImWchar(letter))) continue;
            for (std::size_t at; (at = shown.find(sign)) != std::string::npos;)
                shown.replace(at, std::string_view(sign).size(), other);
        }
        return shown;
    }

    void Convert(const ImDrawList& drawn, PaintList& list) const {
        std::vector<PaintVertex> vertices;
        for (const ImDrawVert& vertex : drawn.VtxBuffer)
            vertices.push_back(
                {{vertex.pos.x, list.ScreenSize.Y - vertex.pos.y}, vertex.uv.x, vertex.uv.y, vertex.col});
        for (const ImDrawCmd& command : drawn.CmdBuffer) {
            const ImDrawIdx* first = drawn.IdxBuffer.Data + command.IdxOffset;
            const ImVec4 clip = command.ClipRect;
            list.AddTriangles(Letters, Rect{{clip.x, list.ScreenSize.Y - clip.w}, {clip.z, list.ScreenSize.Y - clip.y}},
                              vertices, {first, first + command.ElemCount});
        }
    }
};

ImGuiWidgets::ImGuiWidgets() : _impl(std::make_unique<Impl>()) {
    ImGuiIO& io = ImGui::GetIO();
    io.IniFilename = nullptr;
    io.MousePos = {-1, -1};
    for (int i = 0; i < int(std::size(Keys)); ++i) io.KeyMap[Keys[i].second] = i;
    ImGuiStyle& style = ImGui::GetStyle();
    style.WindowPadding = {0, 0};
    style.FrameRounding = 6;
    style.Colors[ImGuiCol_FrameBg] = {0, 0, 0, 0};
}

ImGuiWidgets::~ImGuiWidgets() { ImGui::DestroyContext(_impl->Context); }

void ImGuiWidgets::Paint(PaintList& list) {
    const Vector2 size = list.ScreenSize;
    list.Clear();
    _impl->CoveredBefore = std::exchange(_impl->Covered, {});
    if (!OnDraw().HasHandlers() || size.X < 1 || size.Y < 1) return;

    ImGuiIO& io = ImGui::GetIO();
    io.DisplaySize = ToImGui(size);
    io.DeltaTime = std::max(Time::RealFrameSeconds(), 0.001f);
    _impl->NeedFont(std::max(float(int(std::min(size.X, size.Y)) / 30), 8.0f));
    ImGui::NewFrame();
    ImGui::SetNextWindowPos({0, 0});
    ImGui::SetNextWindowSize(io.DisplaySize);
    ImGui::Begin("all", nullptr,
                 ImGuiWindowFlags_NoDecoration | ImGuiWindowFlags_NoBackground | ImGuiWindowFlags_NoMove |
                     ImGuiWindowFlags_NoSavedSettings);
    try {
        OnDraw().Raise(*this);
    } catch (const std::exception& error) {    // the next frame draws normally
        LogError("console", "a command has failed: ", error.what());
    }
    ImGui::End();
    ImGui::Render();
    _impl->EndFrame();

    const ImDrawData& drawn = *ImGui::GetDrawData();
    for (int i = 0; i < drawn.CmdListsCount; ++i) _impl->Convert(*drawn.CmdLists[i], list);
}

bool ImGuiWidgets::Covers(Vector2 point) const {
    const Vector2 fromTop{point.X, ImGui::GetIO().DisplaySize.y - point.Y};
    return std::ranges::any_of(_impl->CoveredBefore, [&](const Rect& area) { return area.Contains(fromTop); }) ||
           std::ranges::any_of(_impl->Covered, [&](const Rect& area) { return area.Contains(fromTop); });
}

void ImGuiWidgets::MoveFinger(Vector2 point) {
    ImGuiIO& io = ImGui::GetIO();
    io.MousePos = {point.X, io.DisplaySize.y - point.Y};
}
void ImGuiWidgets::PressFinger(bool isDown) { _impl->Press(ImGui::GetIO().MouseDown[0], isDown); }
bool ImGuiWidgets::HasKeyboard() const { return ImGui::GetIO().WantTextInput; }
void ImGuiWidgets::Type(const char* text) { ImGui::GetIO().AddInputCharactersUTF8(text); }

void ImGuiWidgets::ChangeKey(int key, bool isDown, bool hasControl) {
    ImGui::GetIO().KeyCtrl = hasControl;
    for (int i = 0; i < int(std::size(Keys)); ++i)
        if (Keys[i].first == key) _impl->Press(ImGui::GetIO().KeysDown[i], isDown);
}

void ImGuiWidgets::Box(const Rect& area) {
    _impl->Covered.push_back(area);
    ImGui::GetWindowDrawList()->AddRectFilled(ToImGui(area.Min), ToImGui(area.Max), IM_COL32(18, 22, 44, 225), 6);
}

void ImGuiWidgets::Label(const Rect& area, std::string_view text) {
    const std::string shown = _impl->Shown(text);
    const float line = ImGui::GetFontSize();
    const float top = area.Height() < 2 * line ? (area.Height() - line) / 2 : 4;
    ImGui::GetWindowDrawList()->AddText(nullptr, 0, {area.Min.X + 8, area.Min.Y + top}, IM_COL32_WHITE, shown.c_str(),
                                        nullptr, area.Width() - 8);
}

void ImGuiWidgets::Message(const Rect& area, std::string_view text) {
    const std::string shown = _impl->Shown(text);
    const ImVec2 size = ImGui::CalcTextSize(shown.c_str(), nullptr, false, area.Width());
    const Vector2 corner = area.Center() - Vector2{size.x, size.y} * 0.5f;
    ImGui::GetWindowDrawList()->AddText(nullptr, 0, ToImGui(corner), IM_COL32_WHITE, shown.c_str(), nullptr,
                                        area.Width());
}

bool ImGuiWidgets::Button(const Rect& area, std::string_view text, bool isEnabled) {
    _impl->Covered.push_back(area);
    ImGui::PushID(int(area.Min.X) * 10000 + int(area.Min.Y));
    ImGui::SetCursorScreenPos(ToImGui(area.Min));
    ImGui::BeginDisabled(!isEnabled);
    const bool isPressed = ImGui::Button(_impl->Shown(text).c_str(), ToImGui(area.Size() - Vector2{2, 2}));
    ImGui::EndDisabled();
    ImGui::PopID();
    return isPressed;
}

bool ImGuiWidgets::InputLine(const Rect& area, std::string& text, bool selectsArgument) {
    Impl& impl = *_impl;
    impl.Covered.push_back(area);
    if (text != impl.Line) {
        // While it has the keyboard ImGui keeps a copy of its own: another text is another line to it.
        ++impl.LineNumber;
        const std::size_t blank = text.find(' ');
        impl.SelectsFrom = !selectsArgument ? int(text.size()) : blank == std::string::npos ? 0 : int(blank + 1);
    } else if (!ImGui::IsAnyItemActive() && impl.SelectsFrom < 0) {
        impl.SelectsFrom = int(text.size());
    }
    if (!ImGui::IsAnyItemActive()) ImGui::SetKeyboardFocusHere();

    std::vector<char> letters(text.begin(), text.end());
    letters.resize(text.size() + 256);
    const auto placeCursor = [](ImGuiInputTextCallbackData* data) {
        int& from = *static_cast<int*>(data->UserData);
        if (from < 0) return 0;
        data->SelectionStart = std::exchange(from, -1);
        data->SelectionEnd = data->CursorPos = data->BufTextLen;
        return 0;
    };
    ImGui::PushID(impl.LineNumber);
    ImGui::SetCursorScreenPos({area.Min.X, area.Min.Y + (area.Height() - ImGui::GetFrameHeight()) / 2});
    ImGui::SetNextItemWidth(area.Width());
    const bool isEntered = ImGui::InputText("##line", letters.data(), letters.size(),
                                            ImGuiInputTextFlags_CallbackAlways | ImGuiInputTextFlags_EnterReturnsTrue,
                                            placeCursor, &impl.SelectsFrom);
    ImGui::PopID();
    text = impl.Line = letters.data();
    return isEntered;
}

}    // namespace Engine
