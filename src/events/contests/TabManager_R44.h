#pragma once
#include "engine/core/Callback.h"
#include "engine/core/List.h"
#include "engine/scene/Component.h"

class Image;
class Sprite;

// Marks the buttons of a tab strip in its template.
class TabButton_R44 : public Component {
    COMPONENT(TabButton_R44, Component)
};

// A strip of tabs that are pictures; one of them looks chosen.
class TabManager_R44 : public Component {
    COMPONENT(TabManager_R44, Component)
public:
    void Populate(Callback<int> callback) { SelectTabCallback = std::move(callback); }
    void OnClickTab(int tab); // by the buttons
    void OnSelectTab(int index);
    void DisableTab(int index);

    List<Ref<Image>> listTabImg;
    Ptr<Sprite> selectedImg, unselectImg;

private:
    Callback<int> SelectTabCallback;
};
