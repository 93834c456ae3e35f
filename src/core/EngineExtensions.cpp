/*
 * Copies templates below a parent and changes transforms, layers and colours in small steps. The
 * copying overloads meet in Instantiate, after which FitToParent or the turn in CopyAnyObject
 * settles the rotation. The setters for one axis share two helpers that read, change and write
 * back a whole vector.
 */
#include "core/EngineExtensions.h"

#include "app/assets/ZQXResourceManager.h"
#include "engine/core/Numbers.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"

Ref<SceneObject> EngineExtensions::InstantiateAsChild(const Ref<SceneObject>& parent, const Ref<SceneObject>& source)
{
    const Ref<SceneObject> copy = Instantiate(source, *parent);
    if (copy) FitToParent(*copy);
    return copy;
}

Ref<SceneObject> EngineExtensions::InstantiateAsChild(const Transform& parent, const Ref<SceneObject>& source)
{
    return InstantiateAsChild(ObjectOf(parent), source);
}

Ref<Transform> EngineExtensions::InstantiateAsChild(const Transform& parent, const Ref<Transform>& source)
{
    const Ref<Transform> copy = InstantiateAsChild(ObjectOf(parent), source);
    // Starts at the parent and not at the copy, so what already hangs there is covered too.
    ZQXResourceManager::ApplyFastUIShaderToChildren(parent.GetObject());
    return copy;
}

Ref<Object> EngineExtensions::CopyAnyObject(const Ref<SceneObject>& parent, const Ref<Object>& source, Rotation rotation)
{
    // With the parent turned by 30 degrees and the source by 90 about the same axis, OfParent
    // leaves the copy at 30 in the world and OfSource at 90.
    const auto turn = [rotation](const SceneObject& copy, const SceneObject& original) {
        if (rotation == Rotation::OfParent) copy.GetTransform().SetLocalRotation({});
        else copy.GetTransform().SetRotation(original.GetTransform().GetRotation());
    };
    if (const Ref<Component> component = As<Component>(source)) {
        const Ref<Component> copy = Instantiate(component, *parent);
        if (copy) turn(copy->GetObject(), component->GetObject());
        return copy;
    }
    const Ref<SceneObject> object = As<SceneObject>(source);
    const Ref<SceneObject> copy = InstantiateAsChild(parent, object);
    // Must follow InstantiateAsChild, whose FitToParent has just reset the local rotation and
    // would undo this one.
    if (copy) turn(*copy, *object);
    return copy;
}

Ref<SceneObject> EngineExtensions::ObjectOf(const Transform& place) { return &place.GetObject(); }

void EngineExtensions::FitToParent(SceneObject& copy)
{
    copy.GetTransform().SetLocalRotation({});
    ZQXResourceManager::ApplyFastUIShaderToChildren(copy);
}

void EngineExtensions::DestroyAllChildren(const SceneObject& parent)
{
    // Children leave the parent while this runs.
    for (const Ref<SceneObject>& child : parent.Children()) DestroySoon(child);
}

void EngineExtensions::ChangeLayer(SceneObject& object, int layer)
{
    object.SetLayer(layer);
    // Setting a layer neither adds nor removes children, so the walk can go over them in place.
    for (SceneObject* child : object.ChildrenInPlace()) ChangeLayer(*child, layer);
}

// The member pointer picks the axis; the other two are written back as they were read.
static void SetPosition(Transform& place, float Vector3::* axis, float value)
{
    Vector3 position = place.GetLocalPosition();
    position.*axis = value;
    place.SetLocalPosition(position);
}

static void SetScale(Transform& place, float Vector3::* axis, float value)
{
    Vector3 scale = place.GetLocalScale();
    scale.*axis = value;
    place.SetLocalScale(scale);
}

void EngineExtensions::SetLocalPositionX(Transform& place, float value) { SetPosition(place, &Vector3::x, value); }
void EngineExtensions::SetLocalPositionY(Transform& place, float value) { SetPosition(place, &Vector3::y, value); }
void EngineExtensions::SetLocalPositionZ(Transform& place, float value) { SetPosition(place, &Vector3::z, value); }
void EngineExtensions::AddLocalPositionX(Transform& place, float value) { SetLocalPositionX(place, place.GetLocalPosition().x + value); }
void EngineExtensions::AddLocalPositionY(Transform& place, float value) { SetLocalPositionY(place, place.GetLocalPosition().y + value); }
void EngineExtensions::AddLocalPositionZ(Transform& place, float value) { SetLocalPositionZ(place, place.GetLocalPosition().z + value); }
void EngineExtensions::SetLocalScaleX(Transform& place, float value) { SetScale(place, &Vector3::x, value); }
void EngineExtensions::SetLocalScaleY(Transform& place, float value) { SetScale(place, &Vector3::y, value); }
void EngineExtensions::SetLocalScaleZ(Transform& place, float value) { SetScale(place, &Vector3::z, value); }

float EngineExtensions::TickTowards(float value, float target, float perSecondUp, float perSecondDown)
{
    // At 0.9 with target 1, a rate of 2 and a frame of 0.1 s, the sum 1.1 is cut to 1. A value
    // equal to the target falls through to the line below, where the maximum gives the target
    // again.
    if (value < target) return std::min(value + std::abs(perSecondUp) * Clock::GameDelta(), target);
    return std::max(value - std::abs(perSecondDown) * Clock::GameDelta(), target);
}

std::string EngineExtensions::ToHexString(const Color& color)
{
    std::string digits;
    // Channels outside 0 to 1 are clamped before they become two digits each. Alpha is left out,
    // so a translucent colour reads like an opaque one.
    for (float channel : {color.r, color.g, color.b}) digits += NumberText(Saturate<uint8_t>(channel * 255), "X2");
    return digits;
}
