#pragma once
#include "events/mail/MailManager.h"
#include "ui/lists/MultiViewScrollerController.h"
#include "ui/stack/UIScreen.h"

class LimitedTimeEventItem;
class MailMessageController_R34;
class MailRewardController_R34;
class UITabManager;
class UITweenController;
class ZQXText;

// The mailbox: what runs now, messages and rewards. Players find the last two, the same tabs, in their profile.
class MailMainController : public Component {
    COMPONENT(MailMainController, Component)
public:
    using NoticeType = MailManager::NoticeType;

    void MenuShowFunc();
    void MenuHideFunc();
    void OnClickButton(const std::string& tab); // a NoticeType
    void Populate();                            // the open tab
    void OnFocus();                             // of its screen

    // Of the open tab, for the mails that are chosen there.
    void OnSelectAll();
    void OnClaimAll();
    void OnDelete();

    void OnEnabled() override;
    void OnDisabled() override;

    NoticeType Type = NoticeType::Messages; // the tab that was open last

    Ref<UITabManager> tabManager;
    Ref<SceneObject> eventsPage, noEvents;
    Ref<SceneObject> ClaimBar; // with the buttons for what is chosen
    Ref<UITweenController> AnimateMailItemsOut, AnimateMailItemsIn;
    Ref<MultiViewScrollerController> eventsScroller;
    Ref<MailMessageController_R34> messages;
    Ref<MailRewardController_R34> rewards;

private:
    void PopulateEvents();
    void OnUnreadMailMessagesChanged(int count);
    void OnUnreadMailRewardsChanged(int count);

    bool mScrollerHidden = false; // the last tab has slid out
};

// Its place on the stack of screens.
class MailMainStackController : public UIScreen {
    COMPONENT(MailMainStackController, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;
    void OnFocus() override;

    Ref<MailMainController> panel;
};

// Something that runs for a while, in the list.
class MailEventTileCell : public MultiViewScrollerData {
public:
    std::string GetPrefabName() const override;

    Ptr<LimitedTimeEventItem> MailEvent;
};

class MailEventTileScript : public Component {
    COMPONENT(MailEventTileScript, Component)
public:
    void Populate(const Ptr<LimitedTimeEventItem>& event);
    void UpdateCountDown();
    void OnClick(); // leads there

    void OnEnabled() override;

    Ref<ZQXText> TitleText, DescText, TimeLimitText;
    Ref<SceneObject> mInfoBlade; // behind the time that is left

private:
    Ptr<LimitedTimeEventItem> EventItem;
};

// The words of the letter that is open, alone.
class MailMessageViewController : public Component {
    COMPONENT(MailMessageViewController, Component)
public:
    void MenuShowFunc();
    Ref<ZQXText> TitleText, DescText;
};
