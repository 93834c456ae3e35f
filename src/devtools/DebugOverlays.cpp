#include "devtools/DebugOverlays.h"

#include "core/OptionalFields.h"
#include "engine/core/Format.h"
#include "engine/core/Routine.h"
#include "engine/input/Input.h"
#include "engine/scene/Find.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Template.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "ui/TemplateParts.h"

DESCRIBE(DebugFPSCounter) { OPTIONAL_FIELDS(frequency, FillBar, FPScounter) }
DESCRIBE(DebugHideUIForBattle)
{
    SCENE("BattleScene_R50");
    OPTIONAL_FIELDS(DebugHideObjects)
    BUTTONS(HideBattleHudForCapture)
}
DESCRIBE(GUIDataViewer)
{
    TEMPLATE("Prefabs/Developer/DataViewer");
    FIELDS(label, box, content)
    BUTTONS(TurnOff)
}

void DebugFPSCounter::OnEnabled() { StartRoutine(Measure()); }

Routine DebugFPSCounter::Measure()
{
    constexpr float kFull = 60;
    for (;;) {
        const double start = Clock::Real();
        int frames = 0;
        for (; Clock::Real() - start < frequency; ++frames) co_await NextFrame();
        FramesPerSec = float(frames / (Clock::Real() - start));
        const float fill = std::clamp(FramesPerSec / kFull, 0.0f, 1.0f);
        const Color color = Lerp(Color{1, 0, 0, 1}, Color{0, 1, 0, 1}, fill);
        Write(FPScounter, NumberText(FramesPerSec, "F1") + " FPS");
        if (FPScounter) FPScounter->SetColor(color);
        if (!FillBar) continue;
        FillBar->SetFillAmount(fill);
        FillBar->SetColor(color);
    }
}

void DebugHideUIForBattle::OnFrame()
{
    if (!Input::WasPressed(Key::F2)) return;
    if (DebugHideObjects.empty()) // only parts of it: a display that is switched off would stop the match
        for (const char* part : {"UI_Battle_HUD/Top", "UI_Battle_HUD/Column"})
            if (const Ref<SceneObject> found = FindObject(part)) DebugHideObjects.Add(found);
    HideBattleHudForCapture();
}

void DebugHideUIForBattle::HideBattleHudForCapture()
{
    for (const Ref<SceneObject>& object : DebugHideObjects) Switch(object, isHiding);
    isHiding = !isHiding;
}

void GUIDataViewer::ShowDataText(const std::string& text, int lineCount, float width, float height)
{
    Ref<GUIDataViewer> viewer = FindFirst<GUIDataViewer>(Inactive::Include);
    if (!viewer) viewer = Instantiate(Template::Load("Prefabs/Developer/DataViewer"))->GetComponent<GUIDataViewer>();
    const int letters = int(std::lround(height / 25));
    viewer->label->SetFontSize(letters);
    Write(viewer->label, text);
    viewer->box->GetRectTransform().SetSize({width, height});
    viewer->content->GetRectTransform().SetSize({width * 2.5f, height / 25 * float(lineCount) * 3.5f + 50});
    viewer->GetObject().SetActive(true);
}
