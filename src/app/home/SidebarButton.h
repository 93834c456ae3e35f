#pragma once
#include "engine/core/Callback.h"
#include "engine/core/List.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class Image;
class MiniTimer;
class RBEEventData;
class SidebarLinkData;
class Text;
class UITweenController;
enum class SidebarLinkLocation : int;

// A round button at the side of the home.
class SidebarButton : public Component {
    COMPONENT(SidebarButton, Component)
public:
    void FixPrefab(); // gets its effects ready

    Ref<SceneObject> ButtonParent; // what is shown or hidden of it
    Ref<SceneObject> effectTemplate;
    Ref<Image> icon;
    Ref<Text> label;
};

// Leads where one of the links of the server's table points: offers, videos, news.
class SidebarLinkButton : public SidebarButton {
    COMPONENT(SidebarLinkButton, SidebarButton)
public:
    void Populate(const Ptr<SidebarLinkData>& link, SidebarLinkLocation location);
    void ForceDataReset(); // reads the link again
    void OpenUriLink();
    std::string GetOfferID() const;
    void ResetAdvertTimer();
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

class SidebarLinkButtonScript : public Component {
    COMPONENT(SidebarLinkButtonScript, Component)
public:
    Ref<SidebarLinkButton> SidebarLinkBtn;
};

// Shows the contests in which the player takes part, one after the other.
class SidebarRBEEventButton : public SidebarButton {
    COMPONENT(SidebarRBEEventButton, SidebarButton)
public:
    Routine CycleEventButton(List<Ptr<RBEEventData>> events);

    float IconSwitchInterval = 5;
    Ref<UITweenController> IconShowTween, IconHideTween;
    Ref<SceneObject> badge;

private:
    int m_index = 0;
};

// The contract that the player has bought, or may buy.
class SidebarContractButton : public SidebarButton {
    COMPONENT(SidebarContractButton, SidebarButton)
public:
    void Refresh();
    void OnClick();

    void OnEnabled() override { Refresh(); }
};
