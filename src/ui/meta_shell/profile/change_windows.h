#pragma once

#include "common/services.h"
#include "gameplay/looks/visual_configs.h"
#include "ui/framework/controls/button.h"
#include "ui/framework/lists/dynamic_grid_view.h"
#include "ui/framework/lists/scroll_view_cell.h"
#include "ui/framework/windows/base_controller.h"
#include "ui/framework/windows/base_view.h"
#include "ui/framework/windows/fields.h"
#include "ui/kit/face_button.h"

namespace Shared::Messages {
struct BaseError;
}

namespace UISystem {

class BaseAlertWindowController;

/// A picture to choose.
class ChangeAvatarCell : public UIScrollViewCell {
public:
    ELEMENTS((BtnAvatar, Kit::FaceButton), (ObjTick, SceneObject))
    void LayOut(SceneObject& root);

    Event<const std::string&> OnAvatarClick;

    void Setup(const AvatarData& avatar, bool isSelected);

    void OnCreated() override;

private:
    void HandleClick(UIButton&) { OnAvatarClick.Raise(_avatarId); }

    std::string _avatarId;
};

class ChangeAvatarWindowView : public BaseView {
public:
    ELEMENTS((BtnCancel, UIButton), (BtnChange, UIButton), (AvatarGrid, UIDynamicGridView))
    void LayOut(SceneObject& root);
};

/// The player chooses a new picture.
class ChangeAvatarWindowController : public BaseController, public IScrollViewDataSource, public IScrollViewDelegate {
public:
    explicit ChangeAvatarWindowController(const Ref<Client::Services>& services) : _services(services) {}

    void OnWindowDidShow() override;
    void OnWindowWillHide() override { Shown().AvatarGrid->Clear(); }

    int GetCellsCount() override;
    void UpdateCellAtIndex(UIScrollViewCell& cell, int index) override;
    Text GetCellTypeKeyForIndex(int) override { return "main"; }
    std::optional<Vector2> GetCellSizeForIndex(UIScrollViewCell&, int, Vector2) override { return std::nullopt; }
    void CellWillDraw(UIScrollViewCell& cell) override;
    void CellWillHide(UIScrollViewCell& cell) override;

private:
    ChangeAvatarWindowView& Shown() const { return LocalView<ChangeAvatarWindowView>(); }
    void Select(const std::string& avatarId);
    void SetButtonsEnabled(bool areEnabled);
    void HandleCancel(UIButton&);
    void HandleChange(UIButton&);
    void HandleChanged(const Text&);
    void HandleFailed(const Ref<Shared::Messages::BaseError>&);

    const Ref<Client::Services> _services;
    std::string _selectedAvatarId;
};

class ChangeNameWindowView : public BaseView {
public:
    ELEMENTS((NameInputField, Engine::TextInput), (ImgRedFrame, SceneObject), (LblNameDescription, Engine::Label),
             (ObjErrorHolder, SceneObject), (BtnCancel, UIButton), (BtnChange, UIButton))
    void LayOut(SceneObject& root);
};

/// The player chooses a new name, and says so twice: there is no way back.
class ChangeNameWindowController : public BaseController {
public:
    explicit ChangeNameWindowController(const Ref<Client::Services>& services) : _services(services) {}

    void OnWindowDidShow() override;

private:
    ChangeNameWindowView& Shown() const { return LocalView<ChangeNameWindowView>(); }
    void ShowError(bool isWrong);
    void SetButtonsEnabled(bool areEnabled);
    void HandleText(const std::string& text);
    void HandleEdit(const std::string&) { ShowError(false); }
    void HandleCancel(UIButton&);
    void HandleChange(UIButton&);
    void HandleConfirmed();
    void HandleChanged(const Text&);
    void HandleFailed(const Ref<Shared::Messages::BaseError>&);

    const Ref<Client::Services> _services;
    Ref<BaseAlertWindowController> _alert;
};

}    // namespace UISystem
