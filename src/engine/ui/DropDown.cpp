#include "engine/ui/DropDown.h"

#include "engine/input/EventSystem.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"

DESCRIBE(DropDown) { FIELDS(caption, list, option, m_options, m_value, onValueChanged) }

static constexpr int kFront = 30000; // in the sorting order of canvases

static void BringToFront(SceneObject& object, int order)
{
    Canvas& canvas = object.GetOrAddComponent<Canvas>();
    canvas.SetSortsItself(true);
    canvas.SetSortingOrder(order);
    object.GetOrAddComponent<CanvasRayCaster>();
}

void DropDown::OnEnabled()
{
    Control::OnEnabled();
    if (list && !IsOpen()) list->SetActive(false);
    SetValueSilently(m_value);
}

void DropDown::OnDisabled()
{
    Control::OnDisabled();
    Close();
}

void DropDown::SetOptions(const List<std::string>& options)
{
    m_options = options;
    Close();
    SetValueSilently(m_value);
}

void DropDown::SetValueSilently(int value)
{
    m_value = std::clamp(value, 0, std::max(m_options.Count() - 1, 0));
    if (caption) caption->SetText(m_options.empty() ? "" : m_options[size_t(m_value)]);
}

void DropDown::SetValue(int value)
{
    int before = m_value;
    SetValueSilently(value);
    if (m_value == before) return;
    RunAll(onValueChanged, m_value);
    changed(m_value);
}

void DropDown::Open()
{
    Ref<Canvas> canvas = GetComponentAbove<Canvas>();
    if (IsOpen() || !list || !option || !canvas) return;
    SceneObject& screen = SceneObject::MakeUI("Drop-down screen", &canvas->GetRootCanvas()->GetObject());
    screen.GetRectTransform().Stretch();
    screen.AddComponent<Image>().SetColor({0, 0, 0, 0});
    screen.AddComponent<Button>().clicked += Bind(this, &DropDown::Close);
    BringToFront(screen, kFront);
    m_screen = &screen;

    option->SetActive(false);
    for (int i = 0; i < m_options.Count(); ++i) {
        Ref<SceneObject> shown = Instantiate(option, option->GetParent());
        shown->SetActive(true);
        if (Ref<Text> text = shown->GetComponentBelow<Text>(Inactive::Include)) text->SetText(m_options[size_t(i)]);
        if (Ref<Button> button = shown->GetComponentBelow<Button>(Inactive::Include))
            button->clicked += Bind(this, [i](DropDown& self) { self.Choose(i); });
        m_shown.Add(shown);
    }
    list->SetActive(true);
    BringToFront(*list, kFront + 1);
}

void DropDown::Close()
{
    if (!IsOpen()) return;
    DestroySoon(m_screen);
    m_screen = nullptr;
    for (const Ref<SceneObject>& shown : std::exchange(m_shown, {})) DestroySoon(shown);
    if (list) list->SetActive(false);
}

void DropDown::Choose(int value)
{
    Close();
    SetValue(value);
}

void DropDown::OnPointerClick(PointerEvent& event)
{
    if (event.button == PointerButton::Left && CanBePressed()) Open();
}

void DropDown::OnSubmit(InputEvent& event)
{
    event.used = true;
    if (CanBePressed()) Open();
}
