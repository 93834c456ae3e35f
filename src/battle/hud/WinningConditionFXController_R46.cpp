#include "battle/hud/WinningConditionFXController_R46.h"

#include "engine/animation/Animator.h"
#include "engine/render/Camera.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Canvas.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"
#include "ui/text/ZQXText.h"

static constexpr double kBeforeText = 0.13, kReading = 1.32;
static constexpr float kLeaving = 3;

DESCRIBE(WinningConditionFXController_R46)
{
    FIELDS(fxWinningConditionAnim, fxWinningConditionTextAnim, fxWinningConditionText, SoundShow, SoundHide)
}

void WinningConditionFXController_R46::OnEnabled()
{
    const Ref<Canvas> canvas = GetComponent<Canvas>();
    const Ref<SceneObject> eye = FindObject("PuzzleCamera");
    if (const Ref<Camera> camera = eye ? eye->GetComponent<Camera>() : nullptr; canvas && camera) canvas->SetCamera(camera);
}

static Ref<WinningConditionFXController_R46> s_latest;

void WinningConditionFXController_R46::MakeRoom()
{
    if (s_latest) s_latest->HideFxWinningCondition();
}

void WinningConditionFXController_R46::ShowFxWinningCondition(const std::string& text)
{
    if (std::exchange(isShowingWinningCondition, true)) return;
    MakeRoom();
    s_latest = this;
    PlaySound(SoundShow);
    Write(fxWinningConditionText, text);
    StartRoutine(Show());
}

Routine WinningConditionFXController_R46::Show()
{
    if (fxWinningConditionAnim) fxWinningConditionAnim->Play("AN_WinningCondition_IN");
    co_await Seconds(kBeforeText);
    if (fxWinningConditionTextAnim) fxWinningConditionTextAnim->Play("AN_WinningCondition_TEXT");
    co_await Seconds(kReading);
    HideFxWinningCondition();
}

void WinningConditionFXController_R46::HideFxWinningCondition()
{
    if (!std::exchange(isShowingWinningCondition, false)) return;
    if (fxWinningConditionAnim) fxWinningConditionAnim->Play("AN_WinningCondition_OUT");
    PlaySound(SoundHide);
    DestroySoon(&GetObject(), kLeaving);
}
