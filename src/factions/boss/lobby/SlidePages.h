#pragma once
#include "engine/core/List.h"
#include "engine/input/PointerEvent.h"
#include "engine/scene/Component.h"

// Pages that lie behind each other: a swipe turns them, and a tap on the dots.
class SlidePages : public Component, public DragHandler, public EndDragHandler {
    COMPONENT(SlidePages, Component)
public:
    void ShowPage(int page); // beyond the last one it begins again
    void OnClickNext() { ShowPage(m_page + 1); }

    void OnDrag(PointerEvent&) override {}
    void OnEndDrag(PointerEvent& event) override;

private:
    int m_page = 0;

    // Parts of the template
    List<Ref<SceneObject>> pages;
    List<Ref<SceneObject>> marks; // one for each page, on its dot
};
