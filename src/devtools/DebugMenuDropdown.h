#pragma once
#include "engine/core/Event.h"
#include "engine/core/List.h"
#include "engine/scene/Component.h"

class Button;
class Text;

// A list of choices in a developers' menu: one of them, or any number.
class DebugMenuDropdown : public Component {
    COMPONENT(DebugMenuDropdown, Component)
public:
    void Init(const std::string& menuName, const List<std::string>& options, int index);
    void Init(const std::string& menuName, const List<std::string>& options, const List<int>& selection);
    int selectionIdx() const { return _selectionIdx; }
    const List<int>& selectionList() const { return m_selectionList; }
    void SetSelection(int index); // of any number: switches that one
    std::string selectionText() const;
    void UpdateHeader(const std::string& text);
    void Open();
    void Close();

    Ref<Text> header;
    Ref<SceneObject> dropdownHolder, dropdownItemPrefab;
    Ref<Button> buttonClose;
    Event<int> onSelect;

    void OnCreated() override;
    void OnEnabled() override;

private:
    Ref<SceneObject> ItemAt(int index) const;
    void Mark(int index, bool on);
    void OnDropdownItemClick(int index);

    List<int> m_selectionList;
    bool isInited = false, m_isMultiple = false;
    int _selectionIdx = -1;
};
