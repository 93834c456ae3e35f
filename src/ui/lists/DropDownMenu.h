#pragma once
#include "engine/core/Callback.h"
#include "engine/core/List.h"
#include "engine/scene/Component.h"

class RectTransform;
class SortTypeTileScript;
class UITweenController;

// A list of choices that opens below its button. A choice closes it again, and so does a tap beside it.
class DropDownMenu : public Component {
    COMPONENT(DropDownMenu, Component)
public:
    struct Choice {
        int index = 0;
        std::string label;
    };
    void Fill(const List<Choice>& choices, int chosen, Callback<int> choose);
    void SetChosen(int index);
    void Toggle();
    void Close();
    bool IsOpen() const { return m_isOpen; }

    Ref<SceneObject> list;
    Ref<RectTransform> panel, button; // the panel hangs below the button
    Ref<SortTypeTileScript> pattern;  // a choice; it stays switched off
    Ref<UITweenController> showTween, hideTween;

private:
    void Choose(int index);

    List<Ref<SortTypeTileScript>> m_buttons;
    Callback<int> m_choose;
    bool m_isOpen = false;
};
