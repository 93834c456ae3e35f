#pragma once
#include "engine/core/Event.h"
#include "engine/ui/Control.h"

class Text;

// Shows one of several options; a press opens the list of all.
class DropDown : public Control, public PointerClickHandler, public SubmitHandler {
    COMPONENT(DropDown, Control)
public:
    Ref<Text> caption;
    Ref<SceneObject> list;   // seen while it is open
    Ref<SceneObject> option; // in the list: the template of an option, with a Button and a Text

    void SetOptions(const List<std::string>& options);
    int GetValue() const { return m_value; }
    void SetValue(int value);
    void SetValueSilently(int value);

    bool IsOpen() const { return bool(m_screen); }
    void Open();
    void Close();

    List<BoundCall> onValueChanged;
    Event<int> changed; // also by code

    void OnEnabled() override;
    void OnDisabled() override;
    void OnPointerClick(PointerEvent& event) override;
    void OnSubmit(InputEvent& event) override;

private:
    void Choose(int value);

    List<std::string> m_options;
    int m_value = 0;
    Ref<SceneObject> m_screen; // before everything else while the list is open: a press on it closes the list
    List<Ref<SceneObject>> m_shown;
};
