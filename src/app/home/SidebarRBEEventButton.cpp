#include "app/home/SidebarRBEEventButton.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/OptionalFields.h"
#include "events/contests/RBEEventData.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(SidebarRBEEventButton)
{
    FIELDS(IconSwitchInterval)
    OPTIONAL_FIELDS(IconShowTween, IconHideTween, badge)
}

Routine SidebarRBEEventButton::CycleEventButton(List<Ptr<RBEEventData>> events)
{
    if (events.empty()) co_return;
    if (m_index >= events.Count()) m_index = 0;
    for (;; m_index = (m_index + 1) % events.Count()) {
        const std::string& picture = events[size_t(m_index)]->EventSidebarIcon;
        if (!picture.ends_with('/')) ZQXResourceManager::LoadOnDemandLooseTextureToImage(picture, icon); // else the trophy stays
        if (IconShowTween) IconShowTween->Play();
        co_await Seconds(IconSwitchInterval);
        if (!IconHideTween) continue;
        IconHideTween->Play();
        co_await Until([&] { return !IconHideTween || !IconHideTween->AnyTweenPlaying(); });
    }
}
