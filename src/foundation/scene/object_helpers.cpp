#include "foundation/scene/object_helpers.h"

#include "engine/physics/layers.h"

void MirrenLayerHelper::SetLayer(SceneObject& object, std::string_view layerName, bool isRecursive) {
    SetLayer(object, Layers::Number(layerName), isRecursive);
}
void MirrenLayerHelper::SetLayer(SceneObject& object, int layer, bool isRecursive) {
    isRecursive ? object.SetLayerOfAll(layer) : object.SetLayer(layer);
}

void Utilities::RotateBy(SceneObject& object, float xDelta, float zDelta, float radius) {
    const float degreesPerMeter = 360 / (6.2831855f * radius);
    object.SetLocalRotation(Quaternion::AngleAxis(zDelta * degreesPerMeter, Vector3::Right()) *
                            Quaternion::AngleAxis(-xDelta * degreesPerMeter, Vector3::Forward()) *
                            object.LocalRotation());
}
