#include "ui/KeyFocus.h"

#include "engine/core/Sort.h"
#include "engine/input/EventSystem.h"
#include "engine/input/Input.h"
#include "engine/render/Screen.h"
#include "engine/scene/Find.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Template.h"
#include "engine/ui/InputField.h"
#include "engine/ui/RectTransform.h"

DESCRIBE(DefaultButton) { FIELDS(isDefault) }

static Ref<SceneObject> s_frame; // around what was chosen with the tab key

static Vector2 MiddleOf(const SceneObject& object) { return ToScreenPoint(object, Vector3(object.GetRectTransform().GetRect().Center())); }

// Whether a finger would press it in its middle.
static bool IsWithinReach(const Ref<SceneObject>& object)
{
    if (!object->HasRectTransform()) return false;
    const Ref<Control> control = object->GetComponent<Control>();
    const Rect screen{0, 0, float(Screen::Width()), float(Screen::Height())}; // bars that slide in wait beside it
    if ((control && !control->CanBePressed()) || !screen.Contains(MiddleOf(*object))) return false;
    const Ref<SceneObject> hit = EventSystem::Current().RayCast(MiddleOf(*object)).object;
    return (control ? FindHandler<PointerClickHandler>(hit) : hit) == object;
}

// In the order in which one reads them.
static List<Ref<SceneObject>> FindChoices()
{
    List<Ref<SceneObject>> choices;
    for (const Ref<Control>& control : FindEvery<Control>())
        if (IsWithinReach(&control->GetObject())) choices.Add(&control->GetObject());
    constexpr float kLine = 24; // pixels
    StableSort(choices, [](const Ref<SceneObject>& a, const Ref<SceneObject>& b) {
        const Vector2 first = MiddleOf(*a), second = MiddleOf(*b);
        const int line = int(first.y / kLine), otherLine = int(second.y / kLine);
        return line != otherLine ? line > otherLine : first.x < second.x;
    });
    return choices;
}

static void Choose(const Ref<SceneObject>& object)
{
    EventSystem::Current().Select(object);
    if (s_frame) DestroySoon(std::exchange(s_frame, nullptr));
    if (!object) return;
    s_frame = Instantiate(Template::Load("Kit/Chosen"), object);
    if (const Ref<InputField> field = object->GetComponent<InputField>()) field->Focus();
}

static void ChooseNext(int step)
{
    const List<Ref<SceneObject>> choices = FindChoices();
    if (choices.empty()) return;
    const auto now = std::ranges::find(choices, EventSystem::Current().GetSelected());
    const int count = choices.Count(), before = now != choices.end() ? int(now - choices.begin()) : step > 0 ? -1 : count;
    Choose(choices[size_t((before + step + count) % count)]);
}

static Ref<SceneObject> FindDefault()
{
    Ref<SceneObject> area; // behind the buttons
    for (const Ref<DefaultButton>& button : FindEvery<DefaultButton>()) {
        if (!button->isDefault || !IsWithinReach(&button->GetObject())) continue;
        if (button->GetComponent<Control>()) return &button->GetObject();
        area = &button->GetObject();
    }
    return area;
}

void ProcessKeyFocus()
{
    EventSystem& system = EventSystem::Current();
    if (system.GetSelected() && !system.GetSelected()->IsActive()) system.Select(nullptr); // a popup that comes again begins anew
    if (s_frame && s_frame->GetParent() != system.GetSelected()) DestroySoon(std::exchange(s_frame, nullptr));
    if (Input::WasPressed(Key::Tab)) ChooseNext(Input::IsHeld(Key::Shift) ? -1 : 1);
    if (!Input::WasPressed(Key::Return) && !Input::WasPressed(Key::Space)) return;
    const Ref<SceneObject> chosen = system.GetSelected();
    if (!chosen || !chosen->GetComponent<Control>() || !IsWithinReach(chosen)) system.Select(FindDefault());
}
