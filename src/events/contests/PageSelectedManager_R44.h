#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"

// One dot of them.
class DotItem_R44 : public Component {
    COMPONENT(DotItem_R44, Component)
public:
    void SetPageSelected(bool selected);

    Ref<SceneObject> selectedObj, unSelectedObj;
};

// Dots that tell how many pages there are, and which of them is open.
class PageSelectedManager_R44 : public Component {
    COMPONENT(PageSelectedManager_R44, Component)
public:
    void SetPageNumber(int count, int current);
    void SelectPage(int index);

    Ref<SceneObject> dotTemplate, parent;

private:
    List<Ref<DotItem_R44>> listItem; // those that are not needed are hidden
};
