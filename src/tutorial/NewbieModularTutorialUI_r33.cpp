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
#include "ui/tweens/UITweenController.h"

#include <cmath>

DESCRIBE(NewbieModularTutorialUI_r33)
{
    FIELDS(speech, hand, tapText, swipe, swipeHand, shade, dim, tapAnywhere, continueText, showTween, header, description, figure)
    BUTTONS(OnTap)
}

void NewbieModularTutorialUI_r33::ShowDialog(const NewbieModularFTUEData& step)
{
    const bool waitsForTap = step.ExitCondition == ModularFTUEAction::onTap;
    const bool wasSpeaking = speech->IsActive();
    Switch(speech, !step.DialogText.empty());
    Switch(dim, waitsForTap);
    Switch(tapAnywhere, waitsForTap);
    Switch(continueText, waitsForTap);
    if (step.DialogText.empty()) return;
    const Ptr<SSGroupData> speaker = SSGroupDataManager::Instance().GetData(step.SSGroupId, /*allowNull=*/true);
    figure->SetLook(speaker ? FighterLook::Of(*speaker) : FighterLook::Referee());
    figure->Play(step.SSAnimTrigger.empty() ? "Stand" : step.SSAnimTrigger);
    Write(header, ZQXLocalization::Get(speaker ? speaker->Name() : "!!R33_GUIDE_NAME"));
    Write(description, ReplaceAll(ZQXLocalization::Get(step.DialogText), "{0}", PlayerInfoScript::Player().Name));
    constexpr float kHeights[] = {0, -200, -395}; // by ModularDialogPosition
    speech->GetRectTransform().SetAnchoredPosition({0, kHeights[int(step.DialogPosition)]});
    if (!wasSpeaking) showTween->Play();
}

void NewbieModularTutorialUI_r33::HideDialog()
{
    for (const Ref<SceneObject>& part : {speech, dim, tapAnywhere}) Switch(part, false);
}

void NewbieModularTutorialUI_r33::ShowHand(std::string_view targetName)
{
    m_target = targetName;
    m_from = m_to = nullptr;
    for (const Ref<SceneObject>& part : {hand, shade, swipe}) Switch(part, false);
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

// Everything but the target lies in the shade. The hand comes from above where there is no room below.
void NewbieModularTutorialUI_r33::PointAt(const SceneObject& target)
{
    constexpr float kHole = 17.0f / 512, kRoom = 230; // the hole's share of the shade; the hand's length
    const Vector2 place = ToLocalPoint(GetObject(), MiddleOf(target));
    const float bottom = GetObject().GetRectTransform().GetRect().y;
    const Quaternion turn = Quaternion::FromEuler({0, 0, place.y - bottom < kRoom ? 180.0f : 0.0f});
    hand->GetRectTransform().SetLocalPosition(place);
    hand->GetTransform().SetLocalRotation(turn);
    tapText->GetTransform().SetLocalRotation(turn);
    if (!target.HasRectTransform()) return Switch(shade, false);
    const Rect rect = target.GetRectTransform().GetRect();
    const Vector2 corner = ToLocalPoint(GetObject(), ToScreenPoint(target, {rect.x, rect.y, 0}));
    shade->GetRectTransform().SetLocalPosition(place);
    shade->GetRectTransform().SetSize((place - corner) * (2 / kHole));
    Switch(shade, true);
}

void NewbieModularTutorialUI_r33::OnFrame()
{
    constexpr double kSeconds = 1.6; // of one swipe, with a rest at its end
    Switch(swipe, bool(m_from));
    if (m_from && m_to) {
        const Vector2 from = MiddleOf(*m_from), way = MiddleOf(*m_to) - from;
        const double done = std::fmod(Clock::Real(), kSeconds) / kSeconds * 1.6 - 0.3;
        swipeHand->GetRectTransform().SetLocalPosition(ToLocalPoint(*swipe, from + way * float(std::clamp(done, 0.0, 1.0))));
        return;
    }
    const Ref<SceneObject> target = m_target.empty() ? nullptr : FindGuidedTarget(m_target);
    Switch(hand, bool(target));
    if (target) PointAt(*target);
    else Switch(shade, false);
}
