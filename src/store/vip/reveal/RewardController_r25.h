#pragma once
#include "store/vip/reveal/RewardReveal_r25.h"
#include "ui/stack/UIScreen.h"

class AudioClip;
class CanvasGroup;
class RewardEntry;

// Celebrates what the server has given already: a purchase, a subscription, the first VIP points, a new VIP level, and that VIP is
// active. One celebration may lead to the next.
class RewardController_r25 : public UIScreen {
    COMPONENT(RewardController_r25, UIScreen)
public:
    // "PurchaseOffer", "Subscription", "ClaimVipPoint", "LevelUpVip" or "ActiveVip"
    static void Show(const std::string& rewardType, List<Ptr<RewardEntry>> rewards, const std::string& offerId = {});

    static bool IsCelebrating(); // or about to
    // Once nothing is celebrated any more; at once when nothing is.
    static void Afterwards(Callback<> then);

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;
    void OnDestroyed() override;
    void OnClickSkipButton();
    void OnClickContinueButton();

    // ---- For the reveals
    void ShowButtons(bool skip, bool goOn);
    void SetBackgroundActive(bool active); // whether a tap leads to the next reward
    void RemoveLoadedReveal();
    void StopFlow();

    RewardFlow_r25 rewardFlowType = RewardFlow_r25::None;
    List<Ptr<RewardEntry>> mainsReward, bonusReward;
    std::string offerName; // of the bought offer

private:
    struct Run {
        RewardFlow_r25 flow = RewardFlow_r25::None;
        List<Ptr<RewardEntry>> rewards;
        std::string offerId;
    };

    void Begin(const Run& run);
    void SortOffer(const Run& run);
    void SortSubscription(const Run& run);
    Ptr<RewardRevealCommand_r25> CreateReval(const std::string& reveal);
    void LoadAndInsert(const std::string& reveal);
    void Register(SceneObject& root);
    void ReloadTemplate();
    bool ShowVipLevelUpAndActiveFlow();
    bool ShowVipActiveFlow();
    static void NoteAsCelebrated();
    void EndRuns();

    Map<std::string, Ref<RewardReveal_r25>> reveals; // by their classes
    Ptr<RewardFlowCommand_r25> currentFlow;
    List<Run> m_next;
    bool m_isOpen = false;

    // ---- Template
    Ref<SceneObject> itemsRoot, summaryRoot, skipButton, continueButton, summaryObj;
    Ref<CanvasGroup> canvasGroupBg;
};
