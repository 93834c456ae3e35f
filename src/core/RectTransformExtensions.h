#pragma once
#include "engine/core/Random.h"
#include "engine/ui/RectTransform.h"

class Canvas;

// Sizes and places of rectangles on a canvas.
class RectTransformExtensions {
public:
    static float GetWidth(const RectTransform& rectangle) { return rectangle.GetSize().x; }
    static float GetHeight(const RectTransform& rectangle) { return rectangle.GetSize().y; }
    static Vector2 GetSize(const RectTransform& rectangle) { return rectangle.GetSize(); }
    // About the pivot.
    static void SetWidth(RectTransform& rectangle, float width) { rectangle.SetWidth(width); }
    static void SetHeight(RectTransform& rectangle, float height) { rectangle.SetHeight(height); }
    static void SetSize(RectTransform& rectangle, Vector2 size) { rectangle.SetSize(size); }
    static void SetLeftTopPosition(RectTransform& rectangle, Vector2 position);
    // In pixels from the top left of the screen, y down.
    static Rect GetScreenRect(const RectTransform& rectangle, const Canvas& canvas);

    // Gives the destination a component like the first T at or below the source; none when there is no such one.
    template <class T>
    static Ref<T> CopyComponentInChildren(const SceneObject& source, SceneObject& destination)
    {
        const Ref<T> original = source.GetComponentBelow<T>();
        return original ? static_cast<T*>(&CopyComponent(*original, destination)) : nullptr;
    }
    template <class T>
    static void Shuffle(List<T>& list)
    {
        Random::Shuffle(list);
    }

private:
    static Component& CopyComponent(const Component& original, SceneObject& destination);
};
