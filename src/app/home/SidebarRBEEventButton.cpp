#include "app/home/SidebarRBEEventButton.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/OptionalFields.h"
#include "engine/ui/RectTransform.h"
#include "events/contests/RBEEventData.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(SidebarRBEEventButton) { OPTIONAL_FIELDS(IconShowTween, IconHideTween, badge, IconSwitchInterval) }

// Below the other buttons of its side. On short screens, such as tablets, the match and the events lie there: it moves beside them.
void SidebarRBEEventButton::OnFrame()
{
    constexpr float kTall = 1200;
    constexpr Vector2 kBelow{-26, -680}, kBeside{-134, -306};
    const Ref<SceneObject> canvas = GetObject().GetParent();
    const Vector2 place = canvas && canvas->GetRectTransform().GetSize().y < kTall ? kBeside : kBelow;
    if (GetObject().GetRectTransform().GetAnchoredPosition() != place) GetObject().GetRectTransform().SetAnchoredPosition(place);
}

Routine SidebarRBEEventButton::CycleEventButton(List<Ptr<RBEEventData>> events)
{
    if (events.empty()) co_return;
    if (m_index >= events.Count()) m_index = 0;
    for (std::optional<std::string> shown;; m_index = (m_index + 1) % events.Count()) {
        const std::string picture = events[size_t(m_index)]->EventSidebarIcon;
        if (shown != picture) { // else the same one would go and come again
            if (shown && IconHideTween) {
                IconHideTween->Play();
                co_await Until([&] { return !IconHideTween || !IconHideTween->AnyTweenPlaying(); });
            }
            if (!picture.ends_with('/')) ZQXResourceManager::LoadOnDemandLooseTextureToImage(picture, icon); // else the trophy stays
            if (IconShowTween) IconShowTween->Play();
            shown = picture;
        }
        co_await Seconds(IconSwitchInterval);
    }
}
