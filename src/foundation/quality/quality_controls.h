#pragma once

#include <vector>

#include "engine/core/event.h"
#include "engine/render/drawn.h"
#include "foundation/quality/level_of_quality.h"

namespace Client::Quality {

class QualityManager;

/// Makes a part of a scene follow the quality level, from its creation on.
class QualityControl : public Component {
public:
    void OnCreated() override;
    void OnDestroy() override;

protected:
    virtual void OnQualityChanged(LevelOfQuality) {}
};

struct GameObjectQualityPair {
    bool IsActive = true;
    Handle<SceneObject> Object;
};
struct QualityControlGameObjectData {
    Quality::LevelOfQuality LevelOfQuality;
    std::vector<GameObjectQualityPair> Objects;
};

/// Switches objects on and off by level. An entry for the level `Default` serves all that have none.
class QualityControlGameObject : public QualityControl {
public:
    std::vector<QualityControlGameObjectData> Data;

protected:
    void OnQualityChanged(LevelOfQuality level) override;
};

struct QualityControlRenderersData {
    int MaterialIndex = 0;
    Handle<Engine::Drawn> Renderer;
};
struct MaterialQualityPair {
    Quality::LevelOfQuality LevelOfQuality;
    Ref<Material> Look;
};
struct QualityControlMaterialData {
    std::vector<QualityControlRenderersData> Renderers;
    std::vector<MaterialQualityPair> QualityMaterials;
};

/// Gives renderers other materials by level.
class QualityControlMaterial : public QualityControl {
public:
    std::vector<QualityControlMaterialData> Data;

protected:
    void OnQualityChanged(LevelOfQuality level) override;
};

/// Tells code in a scene of a new level.
class QualityChangeNotifier : public Component {
public:
    Event<LevelOfQuality> OnQualityChanged;

    void SetManager(QualityManager* manager);
    void SendQualityChangedEvent(LevelOfQuality level) { OnQualityChanged.Raise(level); }

    void OnDestroy() override;

private:
    Handle<QualityManager> _manager;
};

}    // namespace Client::Quality
