#include "devtools/DebugMenuDropdown.h"

#include "core/IgnoreButtonInput.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/TemplateParts.h"

DESCRIBE(DebugMenuDropdown) { FIELDS(header, dropdownHolder, dropdownItemPrefab, buttonClose) }

void DebugMenuDropdown::OnCreated()
{
    buttonClose->clicked += Bind(this, &DebugMenuDropdown::Close);
    GetObject().SetActive(false);
}

void DebugMenuDropdown::OnEnabled()
{
    for (const Ref<IgnoreButtonInput>& blocker : GetComponentsBelow<IgnoreButtonInput>(Inactive::Include)) blocker->Lock = false;
}

void DebugMenuDropdown::Init(const std::string& menuName, const List<std::string>& options, int index)
{
    Empty(dropdownHolder);
    UpdateHeader(menuName.empty() ? "Menu" : menuName);
    for (int i = 0; i < options.Count(); ++i) {
        const Ref<SceneObject> item = Instantiate(dropdownItemPrefab, dropdownHolder);
        item->SetName(options[size_t(i)]);
        item->SetActive(true);
        Write(item->GetComponentBelow<Text>(Inactive::Include), options[size_t(i)]);
        item->GetComponent<Button>()->clicked += Bind(this, [i](DebugMenuDropdown& self) { self.OnDropdownItemClick(i); });
    }
    m_isMultiple = false;
    _selectionIdx = -1;
    SetSelection(index);
    isInited = true;
}

void DebugMenuDropdown::Init(const std::string& menuName, const List<std::string>& options, const List<int>& selection)
{
    Init(menuName, options, -1);
    m_isMultiple = true;
    m_selectionList = selection;
    for (const int index : selection) Mark(index, true);
}

Ref<SceneObject> DebugMenuDropdown::ItemAt(int index) const
{
    const List<Ref<SceneObject>> items = dropdownHolder->Children();
    return index >= 0 && index < items.Count() ? items[size_t(index)] : nullptr;
}

void DebugMenuDropdown::Mark(int index, bool on)
{
    const Ref<SceneObject> item = ItemAt(index);
    if (!item || item->ChildCount() == 0) return;
    const List<Ref<Image>> images = item->GetChild(0).GetComponentsBelow<Image>(Inactive::Include);
    Switch(images.Find([&](const Ref<Image>& image) { return &image->GetObject() != &item->GetChild(0); }), on);
}

void DebugMenuDropdown::SetSelection(int index)
{
    if (m_isMultiple) {
        const bool isOn = !m_selectionList.Contains(index);
        if (isOn) m_selectionList.Add(index);
        else m_selectionList.Remove(index);
        return Mark(index, isOn);
    }
    if (index == _selectionIdx) return;
    if (const Ref<SceneObject> before = ItemAt(_selectionIdx)) before->GetComponent<Button>()->SetInteractable(true);
    if (const Ref<SceneObject> now = ItemAt(index)) now->GetComponent<Button>()->SetInteractable(false);
    _selectionIdx = index;
}

std::string DebugMenuDropdown::selectionText() const
{
    const Ref<SceneObject> item = ItemAt(_selectionIdx);
    return item ? item->GetName() : "";
}

void DebugMenuDropdown::UpdateHeader(const std::string& text) { Write(header, text); }
void DebugMenuDropdown::Open()
{
    if (isInited) GetObject().SetActive(true);
}
void DebugMenuDropdown::Close() { DestroySoon(&GetObject()); }

void DebugMenuDropdown::OnDropdownItemClick(int index)
{
    SetSelection(index);
    onSelect(index);
}
