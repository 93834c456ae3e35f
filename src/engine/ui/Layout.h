#pragma once
#include "engine/scene/SceneObject.h"

enum class LayoutAxis { Horizontal, Vertical };

// What an object asks of the layout along one axis. Below 0: no wish.
struct LayoutSize {
    float min = -1;
    float preferred = -1;
    float flexible = -1; // its share of the room that is left over
};

// A component that tells how large its object wants to be. Texts and pictures do so as well.
class LayoutSource {
public:
    virtual ~LayoutSource() = default;
    // Heights are asked for when the width is settled, since a text wraps.
    virtual LayoutSize GetLayoutSize(LayoutAxis axis) = 0;
    // Of the sources on one object that name a size, the one with the highest priority counts; among equals the largest size.
    virtual int GetLayoutPriority() const { return 0; }
};

// Sets rectangles: the own one or those of the children.
class LayoutController : public Component {
    COMPONENT(LayoutController, Component)
public:
    void OnEnabled() override { MarkLayout(); }
    void OnDisabled() override;
    void OnChildrenChanged() override { MarkLayout(); }
    void OnSizeChanged() override { MarkLayout(); }

protected:
    friend class Layout;
    virtual void ApplyLayout(LayoutAxis axis) = 0;
    virtual bool ArrangesChildren() const { return true; }

    void MarkLayout();
    template <class T>
    void Change(T& field, const T& value)
    {
        if (field == value) return;
        field = value;
        MarkLayout();
    }

private:
    bool m_waits = false; // listed as the top of a layout that is to be done
};

// Sizes and places of what stands in layout groups. Once per frame, before drawing, they are settled where something changed.
class Layout {
public:
    // What an object wants, over all its components.
    static LayoutSize SizeOf(const SceneObject& object, LayoutAxis axis);
    static float GetMinSize(const SceneObject& object, LayoutAxis axis);
    static float GetPreferredSize(const SceneObject& object, LayoutAxis axis); // at least the smallest one

    // The object wants another size, so the layouts in which it stands are done again.
    static void Mark(SceneObject& object);
    // Does the layout of the object and of everything below it here and now.
    static void Rebuild(SceneObject& object);
    // Only what has changed, at or below an object, so that its sizes can be read.
    static void Settle(const SceneObject& object) { SettleWaiting(&object); }
    static void Update();

private:
    enum class Pass { Fitters, Groups };

    static void Arrange(SceneObject& top);
    static void SettleWaiting(const SceneObject* below);
    static void Apply(SceneObject& object, LayoutAxis axis, Pass pass);
    static void ForgetBelow(SceneObject& object, LayoutAxis axis);
};
