#pragma once
#include "core/Singleton.h"
#include "gacha/opening/CardPackage.h"
#include "gacha/RewardItem.h"

class Animator;
class GachaEventStatus;

// Opens many rewards: a box of cards, which pass one by one.
class OpenMultipleGachaController : public Singleton<OpenMultipleGachaController>, public ICardPackageObserver {
    COMPONENT(OpenMultipleGachaController, Singleton<OpenMultipleGachaController>)
public:
    void Populate(const Ptr<GachaEventStatus>& event, const List<Ptr<RewardEntry>>& entries, OpenGachaMode mode);
    void OnClickSkip();
    void OnClickNext();
    void OnFinalRevealRewardItem(); // shows Next
    void Reset();

    Ref<Animator> ContainerAnimator; // moves the view of the box
    Ptr<GachaEventStatus> Event;
    List<RewardItem> CurrentRewardItems;                      // one for each card
    List<Ptr<RewardEntry>> BonusItems, WrestlerRewardEntries; // what came on top, and the rest
};
