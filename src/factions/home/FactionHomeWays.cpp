// FactionHomeController_r47: the ways that others point to what stands there.
#include "core/InputLock.h"
#include "engine/animation/Tween.h"
#include "engine/scene/Find.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "factions/home/FactionHomeController_r47.h"
#include "ui/stack/UIManager.h"
#include "ui/stack/UITabManager.h"
#include "ui/TemplateParts.h"

// ---- The outings stand at the top of their page.

void FactionHomeController_r47::UpdateExpeditionNavigator()
{
    constexpr float kInSight = 0.69f;
    Switch(expeditionNavigator, currentTabIndex == kMissionTab && ScrollRect->GetVerticalPosition() < kInSight);
}
void FactionHomeController_r47::UpdateExpeditionNavigatorSoon() { StartRoutine(UpdateNavigatorAtRest()); }
Routine FactionHomeController_r47::UpdateNavigatorAtRest()
{
    co_await RealSeconds(0.269f);
    UpdateExpeditionNavigator();
}

void FactionHomeController_r47::OnClickExpeditionNavigator() { StartRoutine(GlideToExpedition()); }
Routine FactionHomeController_r47::GlideToExpedition()
{
    const InputLock::Hold lock;
    Switch(expeditionNavigator, false);
    ScrollRect->StopMovement();
    co_await Tween::Scroll(ScrollRect, {0, 1}, 0.69f);
    if (const Ref<SceneObject> outings = FindBelow(*tabContents[kMissionTab], "Outings"))
        Tween::Shake(outings, {0, 8, 0}, 0.4f); // they may have been in sight all the time
}

// ---- For others

void FactionHomeController_r47::FocusOnExpedition() { StartRoutine(FocusOn("OutingsHead")); }
void FactionHomeController_r47::FocusOnSoloQuest() { StartRoutine(FocusOn("Solo")); }
void FactionHomeController_r47::FocusOnGroupQuest() { StartRoutine(FocusOn("Group")); }

// Screens above it may still be leaving.
Routine FactionHomeController_r47::FocusOn(std::string part)
{
    co_await Until([this] { return IsOnTop(); });
    factionHubTabManager->OnClickTab(kMissionTab);
    co_await EndOfFrame(); // sizes are final then
    const Ref<SceneObject> target = FindBelow(*tabContents[kMissionTab], part);
    if (!target) co_return;
    const RectTransform& content = *ScrollRect->content;
    const float hidden = content.GetSize().y - ScrollRect->GetViewport().GetSize().y;
    if (hidden <= 0) co_return;
    const float above = content.GetLocalCorners().topLeft.y - content.ToLocal(target->GetRectTransform().GetWorldCorners().topLeft).y;
    ScrollRect->StopMovement();
    ScrollRect->SetVerticalPosition(1 - std::clamp(above / hidden, 0.f, 1.f));
    UpdateExpeditionNavigator();
}

// ---- For lessons

void FactionHomeController_r47::LetScroll(bool may) { ScrollRect->SetComponentEnabled(may); }
Routine FactionHomeController_r47::ScrollTo(float height)
{
    const InputLock::Hold lock;
    co_await Tween::Scroll(ScrollRect, {0, height}, 1);
}
