#pragma once
#include "engine/core/List.h"
#include "events/mail/MailManager.h"
#include "ui/stack/UIScreen.h"

class Button;
class Image;
class LayoutElement;
class MailMessageController_R34;
class MailRewardController_R34;
class RectTransform;
class ZQXText;

// One mail as a letter, with what it brings and where it leads. The player leafs through its box.
class MailRevealController : public UIScreen {
    COMPONENT(MailRevealController, UIScreen)
public:
    // From one of the tabs, or from a toast.
    static void Open(const Ptr<MailData>& mail, const Ref<MailMessageController_R34>& tab);
    static void Open(const Ptr<MailData>& mail, const Ref<MailRewardController_R34>& tab);
    static void OpenFromToast(const Ptr<MailData>& mail);

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void Back() override;
    void OnClickBack() { Back(); }
    void OnNext();
    void OnPrev();
    void OnClaim();
    void OnDelete();
    void OnclickDeeplink();

    Ref<RectTransform> panel;
    Ref<ZQXText> MessageTitleText, MessageDescText, MessageSenderText;
    Ref<LayoutElement> view; // of the words, which scroll when there are many
    Ref<Image> MessageImage;
    Ref<Button> BtnDeeplink, PrevButton, NextButton, DeleteButton, ClaimButton;
    Ref<ZQXText> BtnDeeplinkText, ClaimdText;
    Ref<SceneObject> RewardSection; // the grid with its heading
    Ref<SceneObject> RewardGrid, TemplateRewardItem;

private:
    static void Push(const Ptr<MailData>& mail, ScreenInfo info);
    void MenuShowFunc();
    void ReportRead(const Ptr<MailData>& mail);
    void ShowWords(const MailData& mail);
    void ShowPicture(const MailData& mail);
    void ShowRewards(const MailData& mail);
    void SetupButtons(const MailData& mail);
    void StepTo(const Ptr<MailData>& mail, float direction); // 1: the letter leaves to the left
    Routine Slide(Ptr<MailData> mail, float direction);
    void RewardClaimCallback(bool isGranted);
    void MailDeleteCallback(bool success);
    int CountOf(int rewardType) const;

    MailManager::NoticeType mailType = MailManager::NoticeType::Events;
    Ref<MailMessageController_R34> mailMessageControler;
    Ref<MailRewardController_R34> mailRewardController;
    bool isFromToast = false;
    RoutineHandle m_sliding;
};
