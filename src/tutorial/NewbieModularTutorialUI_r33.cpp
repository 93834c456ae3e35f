#include "tutorial/NewbieModularTutorialUI_r33.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/input/PointerEvent.h"
#include "engine/system/Clock.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "superstars/figures/FigurePicture.h"
#include "superstars/rows/SSGroupData.h"
#include "tutorial/GuidedTargets.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "tutorial/NewbieModularFTUEData.h"
#include "ui/TemplateParts.h"

#include <cmath>

DESCRIBE(NewbieModularTutorialUI_r33)
{
    FIELDS(speech, hand, tapAnywhere, continueText, header, description, figure)
    BUTTONS(OnTap)
}

void NewbieModularTutorialUI_r33::ShowDialog(const NewbieModularFTUEData& step)
{
    const bool waitsForTap = step.ExitCondition == ModularFTUEAction::onTap;
    Switch(speech, !step.DialogText.empty());
    Switch(tapAnywhere, waitsForTap);
    Switch(continueText, waitsForTap);
    if (step.DialogText.empty()) return;
    const Ptr<SSGroupData> speaker = SSGroupDataManager::Instance().GetData(step.SSGroupId, /*allowNull=*/true);
    figure->SetLook(speaker ? FighterLook::Of(*speaker) : FighterLook::Referee());
    figure->Play(step.SSAnimTrigger.empty() ? "Stand" : step.SSAnimTrigger);
    Write(header, ZQXLocalization::Get(speaker ? speaker->Name() : "!!R33_GUIDE_NAME"));
    Write(description, ReplaceAll(ZQXLocalization::Get(step.DialogText), "{0}", PlayerInfoScript::Player().Name));
    constexpr float kHeights[] = {-170, -560, -1040}; // by ModularDialogPosition
    speech->GetRectTransform().SetAnchoredPosition({0, kHeights[int(step.DialogPosition)]});
}

void NewbieModularTutorialUI_r33::HideDialog()
{
    Switch(speech, false);
    Switch(tapAnywhere, false);
}

void NewbieModularTutorialUI_r33::ShowHand(std::string_view targetName)
{
    m_target = targetName;
    m_from = m_to = nullptr;
    Switch(hand, false);
}

void NewbieModularTutorialUI_r33::ShowSwipe(const Ref<SceneObject>& from, const Ref<SceneObject>& to)
{
    m_from = from;
    m_to = to;
}

void NewbieModularTutorialUI_r33::OnTap()
{
    if (const Ref<NewbieModularFTUEController> guide = NewbieModularFTUEController::Instance()) guide->OnTap();
}

static Vector2 MiddleOf(const SceneObject& object)
{
    return ToScreenPoint(object, object.HasRectTransform() ? Vector3(object.GetRectTransform().GetRect().Center()) : Vector3());
}

void NewbieModularTutorialUI_r33::OnFrame()
{
    constexpr double kSeconds = 1.6; // of one swipe, with a rest at its end
    const Ref<SceneObject> target = m_from ? m_from : m_target.empty() ? nullptr : FindGuidedTarget(m_target);
    Switch(hand, bool(target));
    if (!target) return;
    Vector2 place = MiddleOf(*target);
    if (m_to) {
        const double done = std::fmod(Clock::Real(), kSeconds) / kSeconds * 1.6 - 0.3;
        place += (MiddleOf(*m_to) - place) * float(std::clamp(done, 0.0, 1.0));
    }
    hand->GetRectTransform().SetLocalPosition(ToLocalPoint(GetObject(), place));
}
