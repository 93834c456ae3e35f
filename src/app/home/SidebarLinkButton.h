#pragma once
#include "app/home/SidebarButton.h"
#include "engine/core/Callback.h"
#include "engine/core/Routine.h"

class MiniTimer;
class SidebarLinkData;
class UITweenController;
enum class SidebarLinkLocation : int;

// Leads where one of the links of the server's table points: offers, videos, news.
class SidebarLinkButton : public SidebarButton {
    COMPONENT(SidebarLinkButton, SidebarButton)
public:
    void Populate(const Ptr<SidebarLinkData>& link, SidebarLinkLocation location);
    void ForceDataReset(); // reads the link again
    void OpenUriLink();
    std::string GetOfferID() const;
    void ResetAdvertTimer();
    bool IsAdvertOver() const; // never for a link without a duration
    void DoShowTween();
    void ShowButtonTween(Callback<> done = nullptr);
    void HideButtonTween(Callback<> done = nullptr);
    void ActivateSparkleWithDelay(float seconds);
    void UpdateButton(); // each frame; screens that show one drive it themselves

    void OnFrame() override { UpdateButton(); }

    bool isDataSet = false;
    Callback<> advertTimerExpired;
    Ref<MiniTimer> timer;
    Ref<UITweenController> ShowTween, HideTween;
    Ref<SceneObject> sparkle;

private:
    Routine Sparkle(float seconds);

    Ptr<SidebarLinkData> m_link;
    SidebarLinkLocation m_location = SidebarLinkLocation(0);
    float m_advertSeconds = -1; // left; below 0 it is over
};
