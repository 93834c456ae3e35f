#include "gacha/boxes/SBGScrollEventHandler.h"

#include "core/OptionalFields.h"
#include "engine/animation/Tween.h"
#include "engine/system/Clock.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/RecyclingList.h"
#include "gacha/boxes/SBGMainController.h"
#include "gacha/boxes/SBGMainTopAreaController.h"
#include "ui/PlaySound.h"
#include "ui/SetCanvasBounds.h"

DESCRIBE(SBGScrollEventHandler)
{
    FIELDS(sbgMain, scroller)
    OPTIONAL_FIELDS(topBannerShowSound, topBannerHideSound)
}

void SBGScrollEventHandler::OnEnabled() { scroller->scrollingChanged += Bind(this, &SBGScrollEventHandler::OnScrollingChanged); }
void SBGScrollEventHandler::OnDisabled() { scroller->scrollingChanged -= Bind(this, &SBGScrollEventHandler::OnScrollingChanged); }

bool SBGScrollEventHandler::IsAtTop() const
{
    const List<Ref<RecyclingCell>> cells = scroller->GetActiveCells();
    return cells.empty() || cells.front()->dataIndex == 0;
}
static constexpr float kUnit = SBGMainController::kUnit;
float SBGScrollEventHandler::GetOutside() const { return (SetCanvasBounds::isIPhoneX() ? 1082 : 1020) * kUnit; }
float SBGScrollEventHandler::GetInside() const { return (sbgMain->rect->GetSize().y - SBGMainController::kUsualHeight) / 2 + 410 * kUnit; }

void SBGScrollEventHandler::OnScrollingChanged(RecyclingList&, bool isMoving)
{
    _noDragTimeCounter = 0;
    _shouldCountNoDragTime = !isMoving;
    if (!isMoving) return;
    const Ref<Object> area = sbgMain->topAreaControllers;
    Transform& place = sbgMain->topAreaControllers->GetObject().GetTransform();
    constexpr float kInView = 690 * kUnit;
    Tween::Stop(area);
    if (IsAtTop()) return place.SetLocalPosition({0, GetOutside(), 0});
    if (place.GetLocalPosition().y >= kInView) return;
    PlaySound(topBannerHideSound);
    Tween::LocalPosition(area, {0, GetOutside(), 0}, 0.4f).With(Ease::Linear);
}

void SBGScrollEventHandler::OnFrame()
{
    if (!_shouldCountNoDragTime) return;
    _noDragTimeCounter += float(Clock::GameDelta());
    if (_noDragTimeCounter <= SHOW_TOP_AREA_COUNTER_THRESHHOLD) return;
    _noDragTimeCounter = 0;
    _shouldCountNoDragTime = false;
    if (IsAtTop()) return;
    PlaySound(topBannerShowSound);
    Tween::LocalPosition(sbgMain->topAreaControllers, {0, GetInside(), 0}, 0.2f).With(Ease::Linear);
}
