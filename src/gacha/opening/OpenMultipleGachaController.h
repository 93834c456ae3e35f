#pragma once
#include "core/Singleton.h"
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "gacha/opening/CardBoxController.h"
#include "gacha/opening/CardPackage.h"
#include "gacha/RewardItem.h"

class Animator;
class AudioClip;
class GachaEventStatus;
class Text;
class UITweenController;

ENUM(MovePointType, NORMAL = 0, CENTER, RIGHT, LEFT)

// A place on the way of the cards.
struct MovePoint {
    Ref<SceneObject> PointObject;
    MovePointType PointType = MovePointType::NORMAL;
};

struct CardPackageSequenceItem {
    Ref<SceneObject> PackageHolder; // made when its way begins
    ::RewardItem RewardItem;
    int SequenceIndex = 0; // of the place on which it stands; below 0 it waits
};

// Opens many rewards: a box, out of which cards pass one by one. The one in the middle is opened like a single pull.
class OpenMultipleGachaController : public Singleton<OpenMultipleGachaController>, public CardBoxObserver, public ICardPackageObserver {
    COMPONENT(OpenMultipleGachaController, Singleton<OpenMultipleGachaController>)
public:
    void Populate(const Ptr<GachaEventStatus>& event, const List<Ptr<RewardEntry>>& entries, OpenGachaMode mode);
    void OnClickSkip();
    void OnClickNext();
    void OnFinalRevealRewardItem(); // shows Next
    void Reset();
    List<Ptr<RewardEntry>> LeaveStage(); // answers what has not been opened yet

    void TheBoxReachTheBase() override;
    void StartOpenCardBox() override;
    void FinalCardDidStampOnScreen() override;
    void DidOpenCardBox(
        const Ref<SceneObject>& cardTray, const Ref<SceneObject>& middleCard, const Ref<SceneObject>& rightCard, bool isForced) override;
    void DidRevealExtraInformation(CardPackController& package, bool beginShowRecruitDisplay) override;

    int CurrentRevealedItemAmount() const { return mCurrentRevealedItemAmount; }

    List<RewardItem> CurrentRewardItems;                      // one for each card
    List<Ptr<RewardEntry>> BonusItems, WrestlerRewardEntries; // what came on top, and the rest
    int TotalRewardItemAmount = 0;                            // of the rest
    List<MovePoint> MovePoints;
    List<Ptr<CardPackageSequenceItem>> CardPackageSequence;

    // ---- Template
    Ref<Animator> ContainerAnimator; // moves the view of the box
    Ref<SceneObject> CardBoxSpawnPoint, ButtonNext, ButtonSkip, ButtonAuto, RemainingCardAmountView;
    Ref<CardBoxController> CardBoxPrefab;
    Ref<UITweenController> ButtonNext_Show, ButtonSkip_Show, ButtonSkip_Hide;
    Ref<Text> RemainingCardAmountLabel;
    Ptr<AudioClip> CardStampOnScreenSound, buttonPress;

private:
    void SetRevealedAmount(int amount);
    void ShowWaysOut(bool shown);
    Routine BringBox(bool isForced);
    void GenerateTweenPath(const Ref<SceneObject>& middleCard, const Ref<SceneObject>& rightCard);
    void GenerateCardPackagesToReveal(const Ref<SceneObject>& middleCard, const Ref<SceneObject>& rightCard);
    Ref<SceneObject> MakeHolder() const;
    void Activate(const Ptr<CardPackageSequenceItem>& card);
    Routine StepForwardLater();
    void StepForward();
    void MoveTo(const Ptr<CardPackageSequenceItem>& card, const MovePoint& point);
    Routine OnTweenCardPackageComplete(Ptr<CardPackageSequenceItem> card);
    Routine ShowNext();
    void PlayCamera(const char* state, float normalizedTime = 0);

    Ptr<GachaEventStatus> m_event;
    OpenGachaMode GachaMode = OpenGachaMode::X10_AND_MORE;
    int mCurrentRevealedItemAmount = 0;
    Ref<SceneObject> m_pattern; // of the cards that follow
    RoutineHandle m_box, m_stepForward;
};
