#include "ui/lists/DropDownMenu.h"

#include "engine/scene/Instantiate.h"
#include "engine/ui/RectTransform.h"
#include "ui/lists/SortTypeTileScript.h"
#include "ui/stack/BackButtonManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/ZQXText.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(DropDownMenu)
{
    FIELDS(list, panel, button, pattern, showTween, hideTween)
    BUTTONS(Toggle, Close)
}

void DropDownMenu::Fill(const List<Choice>& choices, int chosen, Callback<int> choose)
{
    m_choose = std::move(choose);
    for (const Ref<SortTypeTileScript>& button : std::exchange(m_buttons, {})) DestroySoon(&button->GetObject());
    for (const Choice& choice : choices) {
        const Ref<SortTypeTileScript> button = Instantiate(pattern, list);
        button->ButtonIndex = choice.index;
        button->OnClickCallback = Bind(this, &DropDownMenu::Choose);
        Write(button->SortName, choice.label);
        Switch(button, true);
        m_buttons.Add(button);
    }
    SetChosen(chosen);
}

void DropDownMenu::SetChosen(int index)
{
    for (const Ref<SortTypeTileScript>& button : m_buttons) button->SetSelected(button->ButtonIndex == index);
}

void DropDownMenu::Toggle()
{
    if (m_isOpen) return Close();
    m_isOpen = true;
    GetObject().SetActive(true);
    if (panel && button) {
        const Vector3 place = panel->GetPosition();
        panel->SetPosition({place.x, button->GetWorldCorners().bottomLeft.y, place.z});
    }
    BackButtonManager::Listen(Bind(this, &DropDownMenu::Close));
    PlayTween(showTween);
}

void DropDownMenu::Close()
{
    if (!std::exchange(m_isOpen, false)) return;
    BackButtonManager::StopListening(Bind(this, &DropDownMenu::Close));
    const auto leave = Bind(this, [](DropDownMenu& self) {
        if (!self.m_isOpen) self.GetObject().SetActive(false);
    });
    if (hideTween) hideTween->PlayWithCallback(leave);
    else GetObject().SetActive(false);
}

void DropDownMenu::Choose(int index)
{
    Close();
    SetChosen(index);
    m_choose(index);
}
