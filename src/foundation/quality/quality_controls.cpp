/*
 * Makes parts of a scene follow the quality level. On creation a control applies the present level
 * and then attaches to the manager's event, from which it detaches on destruction; both paths end
 * in the virtual OnQualityChanged, which switches objects or swaps materials. Notifiers work the
 * other way round: the manager lists them and calls them, so a dying notifier has to report to it.
 */
#include "foundation/quality/quality_controls.h"

#include "engine/scene/scene_object.h"
#include "foundation/logging/logger.h"
#include "foundation/quality/quality_manager.h"

namespace Client::Quality {

void QualityControl::OnCreated() {
    QualityManager& manager = QualityManagerSource::Instance();
    // The manager raises its event only when a level is set, so the present one is applied here by
    // hand.
    OnQualityChanged(manager.Quality());
    manager.OnShouldChangeQuality.Attach(Bind<&QualityControl::OnQualityChanged>(this));
}
void QualityControl::OnDestroy() {
    QualityManagerSource::Instance().OnShouldChangeQuality.Detach(Bind<&QualityControl::OnQualityChanged>(this));
}

void QualityControlGameObject::OnQualityChanged(LevelOfQuality level) {
    const std::vector<GameObjectQualityPair>* taken = nullptr;
    // An exact entry replaces whatever was taken, while a Default one only fills an empty place,
    // so it does not matter which of the two comes first.
    for (const QualityControlGameObjectData& entry : Data)
        if (entry.LevelOfQuality == level || (entry.LevelOfQuality == LevelOfQuality::Default && !taken))
            taken = &entry.Objects;
    if (!taken) return Logger::Global().LogError("Can't find objects for quality {0}", level);
    for (const GameObjectQualityPair& pair : *taken)
        if (pair.Object) pair.Object->SetActive(pair.IsActive);
}

namespace {

Ref<Material> GetMaterialForQuality(LevelOfQuality level, const std::vector<MaterialQualityPair>& materials) {
    Ref<Material> exact, byDefault;
    // An exact pair without a material counts as missing, so the Default one steps in; null comes
    // back when neither has any.
    for (const auto& pair : materials) {
        if (pair.LevelOfQuality == level) exact = pair.Look;
        if (pair.LevelOfQuality == LevelOfQuality::Default) byDefault = pair.Look;
    }
    return exact ? exact : byDefault;
}

}    // namespace

void QualityControlMaterial::OnQualityChanged(LevelOfQuality level) {
    for (const QualityControlMaterialData& data : Data) {
        const Ref<Material> material = GetMaterialForQuality(level, data.QualityMaterials);
        for (const auto& [index, renderer] : data.Renderers) {
            const std::string& name = renderer->Host().Name();
            if (!material) {
                Logger::Global().LogWarning("Can't find material for quality {0} GO: {1}", level, name);
            } else if (index >= 0 && index < static_cast<int>(renderer->Materials.size())) {
                renderer->Materials[index] = material;
            } else {
                Logger::Global().LogError("Material index greater {0} then length GO: {1} ", index, name);
                // The whole list gives way to this single material.
                renderer->Materials = {material};
            }
        }
    }
}

void QualityChangeNotifier::SetManager(QualityManager* manager) { _manager = manager; }

void QualityChangeNotifier::OnDestroy() {
    if (_manager) _manager->NotifierDestroyed(*this);
}

}    // namespace Client::Quality
