#include "gacha/boxes/pull/SBGBoostInPullingEntry.h"

#include "app/home/ScreenQueries.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "gacha/boxes/SBGBoostData.h"
#include "gacha/boxes/SBGPullRoomController.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(SBGBoostInPullingEntry)
{
    FIELDS(boostIcon, flyInTweenController, boostValue)
    BUTTONS(OnClickBoost)
    OPERATIONS(FlyIn)
}

void SBGBoostInPullingEntry::Populate(const std::string& boostID, bool isOnInit)
{
    bData = SBGBoostDataManager::Instance().GetData(boostID);
    if (isOnInit) boostIcon->GetTransform().SetLocalPosition({0, 500, 0}); // until it flies in
    else GetObject().SetAsFirstSibling();
    if (!bData) return;
    bData->LoadBoostIcon(boostIcon, boostValue, Bind(this, [isOnInit](SBGBoostInPullingEntry& self, const Ptr<Texture>&) {
        if (isOnInit) self.FlyIn();
    }));
}

void SBGBoostInPullingEntry::FlyIn() { PlayTween(flyInTweenController); }

void SBGBoostInPullingEntry::OnClickBoost()
{
    const Ref<UIToolTipController> bubble = UIToolTipController::Instance();
    if (!bData || !bubble || !FindOnStack<SBGPullRoomController>()) return;
    bubble->Show(&GetObject(), {.tailDirection = UIToolTipController::TailDirection::Up, .fixedWidth = 250}, bData->GetDesc());
    StartRoutine(PlaceBubble());
}

// Away from the nearer edge.
Routine SBGBoostInPullingEntry::PlaceBubble()
{
    co_await EndOfFrame();
    co_await EndOfFrame();
    if (const Ref<UIToolTipController> bubble = UIToolTipController::Instance())
        bubble->SetBodyPosManually({GetObject().GetSiblingIndex() < 2 ? 90.0f : -90.0f, -28, 0});
}
