#pragma once
#include "core/Singleton.h"
#include "engine/input/PointerEvent.h"

// The developers' menu. F1 shows its icon in the front end, a tap on the icon its panel.
class DebugMenuSmallVersion : public Singleton<DebugMenuSmallVersion> {
    COMPONENT(DebugMenuSmallVersion, Singleton<DebugMenuSmallVersion>)
public:
    void DebugShow(bool show);
    void OnClickBtnDebugIcon() { DebugShow(!_enable); }
    void ShowFrameRate();
    void ShowProfiler();
    void ShowUnlocking();

    Ref<SceneObject> DebugPanel, DebugIcon;

    void OnFirstFrame() override;
    void OnFrame() override;

private:
    bool _enable = false; // the panel is shown
};

// Goes where a finger takes it, as long as all of it stays on the screen.
class DebugMenuIcon : public Component, public BeginDragHandler, public DragHandler {
    COMPONENT(DebugMenuIcon, Component)
public:
    void OnBeginDrag(PointerEvent& event) override { lastMousePosition = event.position; }
    void OnDrag(PointerEvent& event) override;

private:
    Vector2 lastMousePosition;
};
