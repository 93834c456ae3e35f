#include "devtools/DebugMenuSmallVersion.h"

#include "devtools/R26PVECheatController.h"
#include "engine/input/Input.h"
#include "engine/render/Screen.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Template.h"
#include "engine/ui/RectTransform.h"
#include "ui/TemplateParts.h"

DESCRIBE(DebugMenuSmallVersion)
{
    TEMPLATE("Prefabs/Developer/Menu");
    SCENE("FrontEndScene");
    FIELDS(DebugPanel, DebugIcon)
    BUTTONS(OnClickBtnDebugIcon, ShowFrameRate, ShowProfiler, ShowUnlocking)
}
DESCRIBE(DebugMenuIcon) {}

void DebugMenuSmallVersion::OnFirstFrame()
{
    DebugShow(false);
    Switch(DebugIcon, false);
}

void DebugMenuSmallVersion::OnFrame()
{
    if (!Input::WasPressed(Key::F1)) return;
    DebugShow(false);
    Switch(DebugIcon, DebugIcon && !DebugIcon->IsActiveItself());
}

void DebugMenuSmallVersion::DebugShow(bool show)
{
    _enable = show;
    Switch(DebugPanel, show);
}

// One of each; a second press takes it away again.
static void Toggle(const char* path)
{
    const std::string name = std::string(path).substr(std::string_view(path).rfind('/') + 1) + "(Clone)";
    if (const Ref<SceneObject> shown = FindObject(name)) return DestroySoon(shown);
    Instantiate(Template::Load(path));
}
void DebugMenuSmallVersion::ShowFrameRate() { Toggle("Prefabs/Developer/FrameRate"); }
void DebugMenuSmallVersion::ShowProfiler() { Toggle("Prefabs/Developer/Profiler"); }

void DebugMenuSmallVersion::ShowUnlocking()
{
    Ref<R26PVECheatController> panel = FindFirst<R26PVECheatController>(Inactive::Include);
    if (!panel) panel = Instantiate(Template::Load("Prefabs/Developer/Unlocking"))->GetComponent<R26PVECheatController>();
    panel->ShowPVECheat();
    DebugShow(false);
}

void DebugMenuIcon::OnDrag(PointerEvent& event)
{
    Transform& place = GetTransform();
    const Vector3 before = place.GetPosition();
    const Vector2 step = event.position - lastMousePosition;
    lastMousePosition = event.position;
    place.SetPosition(before + Vector3{step.x, step.y, 0});
    const Rect rect = GetObject().GetRectTransform().GetRect();
    for (const float x : {rect.x, rect.x + rect.width})
        for (const float y : {rect.y, rect.y + rect.height}) {
            const Vector2 corner = ToScreenPoint(GetObject(), {x, y, 0});
            if (corner.x < 0 || corner.y < 0 || corner.x > float(Screen::Width()) || corner.y > float(Screen::Height()))
                return place.SetPosition(before);
        }
}
