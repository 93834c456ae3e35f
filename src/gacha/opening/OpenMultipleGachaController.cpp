#include "gacha/opening/OpenMultipleGachaController.h"

#include "core/OptionalFields.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Random.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"
#include "engine/ui/Text.h"
#include "gacha/GachaEventData.h"
#include "gacha/opening/CardPackController.h"
#include "gacha/opening/GachaSequenceController.h"
#include "gacha/opening/TopScrollBarController.h"
#include "items/RewardEntry.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

static constexpr int kPoints = 5, kCenter = kPoints / 2;
static constexpr int kFewestThatFall = 10; // so many cards come in a box that falls first
static constexpr Vector3 kScaleOfWaiting{1.2f, 1.2f, 1.2f};
// Seconds
static constexpr float kBeforeBox = 0.5f, kBeforeDrop = 0.25f, kBeforeStep = 0.4f, kStep = 0.3f, kBeforePackage = 0.5f, kBeforeNext = 0.3f;
static constexpr double kLongestLoad = 10;

DESCRIBE(OpenMultipleGachaController)
{
    FIELDS(ContainerAnimator, CardBoxSpawnPoint, CardBoxPrefab, ButtonNext, ButtonNext_Show, ButtonSkip, ButtonSkip_Show, ButtonSkip_Hide,
        RemainingCardAmountView, RemainingCardAmountLabel)
    OPTIONAL_FIELDS(ButtonAuto, CardStampOnScreenSound, buttonPress)
    BUTTONS(OnClickSkip, OnClickNext)
}

// ---- The box

void OpenMultipleGachaController::Populate(const Ptr<GachaEventStatus>& event, const List<Ptr<RewardEntry>>& entries, OpenGachaMode mode)
{
    Switch(RemainingCardAmountView, true);
    GachaMode = mode;
    m_event = event;
    WrestlerRewardEntries.clear();
    BonusItems.clear();
    for (const Ptr<RewardEntry>& entry : entries) (entry->isBonusItem ? BonusItems : WrestlerRewardEntries).Add(entry);
    CurrentRewardItems = PlayerInfoScriptExtension::GetRewardItemsFromRewardEntries(WrestlerRewardEntries);
    TotalRewardItemAmount = WrestlerRewardEntries.Count();
    SetRevealedAmount(0);
    if (const Ref<GachaSequenceController> room = GachaSequenceController::Instance()) {
        room->mRewardItems.AddAll(CurrentRewardItems);
        room->mRewardItems.AddAll(PlayerInfoScriptExtension::GetRewardItemsFromRewardEntries(BonusItems));
    }

    Reset();
    if (WrestlerRewardEntries.empty()) return OnClickNext(); // nothing to open: on to what came on top
    ContainerAnimator->SetComponentEnabled(true);
    m_box = StartRoutine(BringBox(/*isForced=*/TotalRewardItemAmount < kFewestThatFall));
}

Routine OpenMultipleGachaController::BringBox(bool isForced)
{
    if (!isForced) {
        co_await Seconds(kBeforeBox);
        co_await EndOfFrame();
        const Ref<TopScrollBarController> band = TopScrollBarController::Instance();
        const double end = Clock::Game() + kLongestLoad;
        co_await Until([band, end] { return !band || band->isLoadDone || Clock::Game() > end; });
        co_await Seconds(kBeforeDrop);
    }
    const Ref<CardBoxController> box = Instantiate(CardBoxPrefab, CardBoxSpawnPoint);
    box->GetTransform().SetLocalPosition({});
    box->forceOpen = isForced;
}

// Number and ways of the cards are known once it is open.
void OpenMultipleGachaController::DidOpenCardBox(
    const Ref<SceneObject>& cardTray, const Ref<SceneObject>& middleCard, const Ref<SceneObject>& rightCard, bool isForced)
{
    if (isForced) PlayCamera("GachaBox_open_camera", /*normalizedTime=*/6); // it stands at its end
    ShowWaysOut(true);
    PlayTween(ButtonSkip_Show);
    for (const Ref<SceneObject>& child : cardTray->Children())
        if (child != middleCard && child != rightCard) child->SetActive(false);
    GenerateTweenPath(middleCard, rightCard);
    GenerateCardPackagesToReveal(middleCard, rightCard);
    if (!CardPackageSequence.empty()) Activate(CardPackageSequence[0]);
}

void OpenMultipleGachaController::TheBoxReachTheBase() { PlayCamera("GachaBox_Drop_Camera_anim"); }

void OpenMultipleGachaController::StartOpenCardBox() { PlayCamera("GachaBox_open_camera"); }

void OpenMultipleGachaController::FinalCardDidStampOnScreen() { PlayCamera("Camera_Shake_ActiveCard"); }

void OpenMultipleGachaController::PlayCamera(const char* state, float normalizedTime)
{
    ContainerAnimator->SetComponentEnabled(true);
    ContainerAnimator->Play(state, 0, normalizedTime);
}

// ---- The cards and their way: from the right, through the middle, out to the left

void OpenMultipleGachaController::GenerateTweenPath(const Ref<SceneObject>& middleCard, const Ref<SceneObject>& rightCard)
{
    const Transform& right = rightCard->GetTransform();
    const Vector3 start = right.GetLocalPosition();
    const float stride = middleCard->GetTransform().GetLocalPosition().x - start.x;
    MovePoints.clear();
    for (int i = 0; i < kPoints; i++) {
        const float steps = i == kCenter + 1 ? float(i) - 0.3f : float(i - 1); // farther out: opened cards are larger
        MovePoint point{&SceneObject::MakeUI("Point", rightCard->GetParent())};
        point.PointObject->GetTransform().SetLocalPosition({start.x + steps * stride, start.y, start.z});
        if (i == kCenter) point.PointType = MovePointType::CENTER;
        if (i == kCenter - 1) point.PointType = MovePointType::RIGHT;
        if (i == kCenter + 1) point.PointType = MovePointType::LEFT;
        MovePoints.Add(point);
    }
}

void OpenMultipleGachaController::GenerateCardPackagesToReveal(const Ref<SceneObject>& middleCard, const Ref<SceneObject>& rightCard)
{
    CardPackageSequence.clear();
    m_pattern = CurrentRewardItems.size() > 2 ? Instantiate(rightCard, rightCard->GetParent()) : nullptr; // the right one will be opened
    Switch(m_pattern, false);
    int place = kCenter;
    for (const RewardItem& reward : CurrentRewardItems) {
        const Ref<SceneObject> holder = place == kCenter       ? middleCard
                                        : place == kCenter - 1 ? rightCard
                                        : place == 0           ? MakeHolder()
                                                               : nullptr;
        CardPackageSequence.Add(New<CardPackageSequenceItem>(CardPackageSequenceItem{holder, reward, place--}));
    }
    if (CurrentRewardItems.size() == 1) DestroySoon(rightCard);
}

// One at a time: many at once would hold up a frame.
Ref<SceneObject> OpenMultipleGachaController::MakeHolder() const
{
    const Ref<SceneObject> holder = Instantiate(m_pattern, m_pattern->GetParent());
    holder->GetTransform().SetLocalPosition(MovePoints[0].PointObject->GetTransform().GetLocalPosition());
    holder->GetTransform().SetLocalScale(kScaleOfWaiting);
    holder->SetActive(true);
    return holder;
}

void OpenMultipleGachaController::Activate(const Ptr<CardPackageSequenceItem>& card)
{
    const Ref<OpenSingleGachaController>& opening = OpenSingleGachaController::Instance();
    if (!opening || !card->PackageHolder) return;
    Empty(card->PackageHolder);
    const Ptr<GachaEventData> event = m_event ? m_event->Event : nullptr;
    List<Ptr<RewardEntry>> possible = event ? event->GetPossibleRewards(event->leagueLevel()) : List<Ptr<RewardEntry>>();
    Random::Shuffle(possible);
    opening->Populate(possible, card->RewardItem, card->PackageHolder, {}, GachaMode);
    if (opening->CurrentCardPackageController) opening->CurrentCardPackageController->Subscribe(this);
}

void OpenMultipleGachaController::DidRevealExtraInformation(CardPackController&, bool beginShowRecruitDisplay)
{
    ShowWaysOut(!beginShowRecruitDisplay);
    if (beginShowRecruitDisplay) return;
    const Ref<OpenSingleGachaController>& opening = OpenSingleGachaController::Instance();
    SetRevealedAmount(mCurrentRevealedItemAmount + (opening ? opening->CurrentRewardItem.TotalItemAmount() : 1));
    m_stepForward.Stop();
    const bool isLast = CardPackageSequence.empty() || CardPackageSequence.back()->SequenceIndex >= kCenter;
    if (isLast || mCurrentRevealedItemAmount >= TotalRewardItemAmount) OnFinalRevealRewardItem();
    else m_stepForward = StartRoutine(StepForwardLater());
}

Routine OpenMultipleGachaController::StepForwardLater()
{
    co_await Seconds(kBeforeStep);
    if (CardBoxSpawnPoint->Children().size() != 1) co_return; // the stage was cleared meanwhile
    if (const Ref<OpenSingleGachaController>& opening = OpenSingleGachaController::Instance()) opening->DisableOnlyCardPackageEffect();
    StepForward();
}

void OpenMultipleGachaController::StepForward()
{
    if (const Ref<TopScrollBarController>& band = TopScrollBarController::Instance()) band->ShowScrollBar();
    for (const Ptr<CardPackageSequenceItem>& card : CardPackageSequence) {
        if (++card->SequenceIndex < 0) continue;
        if (card->SequenceIndex == 0) card->PackageHolder = MakeHolder();
        if (!card->PackageHolder) continue;
        if (card->SequenceIndex < MovePoints.Count()) MoveTo(card, MovePoints[size_t(card->SequenceIndex)]);
        else DestroySoon(card->PackageHolder);
    }
}

void OpenMultipleGachaController::MoveTo(const Ptr<CardPackageSequenceItem>& card, const MovePoint& point)
{
    const Ref<SceneObject>& holder = card->PackageHolder;
    Tween::Position(holder, point.PointObject->GetTransform().GetPosition(), kStep).With(Ease::CubicOut);
    if (point.PointType != MovePointType::CENTER) return;
    const Vector3 scale = holder->GetTransform().GetLocalScale(), one{1, 1, 1};
    Tween::Scale(holder, scale + one, 0.15f).With(Ease::Linear).After(0.25f);
    Tween::Scale(holder, scale + one * 0.33f, 0.075f)
        .With(Ease::Linear)
        .After(0.39f)
        .OnEnd(Bind(this, [card](OpenMultipleGachaController& self) { self.StartRoutine(self.OnTweenCardPackageComplete(card)); }));
}

Routine OpenMultipleGachaController::OnTweenCardPackageComplete(Ptr<CardPackageSequenceItem> card)
{
    PlaySound(CardStampOnScreenSound);
    PlayCamera("Camera_Shake_ActiveCard");
    co_await Seconds(kBeforePackage);
    Activate(card);
}

// ---- The end

void OpenMultipleGachaController::SetRevealedAmount(int amount)
{
    mCurrentRevealedItemAmount = amount;
    Write(RemainingCardAmountLabel, "x" + Grouped(std::max(TotalRewardItemAmount - amount, 1)));
}

void OpenMultipleGachaController::OnFinalRevealRewardItem() { StartRoutine(ShowNext()); }

Routine OpenMultipleGachaController::ShowNext()
{
    if (ButtonSkip && ButtonSkip->IsActive()) PlayTween(ButtonSkip_Hide);
    Switch(ButtonAuto, false);
    co_await Seconds(kBeforeNext);
    ShowWaysOut(false);
    Switch(ButtonNext, true);
    PlayTween(ButtonNext_Show);
}

void OpenMultipleGachaController::OnClickSkip()
{
    PlaySound(buttonPress);
    ContainerAnimator->SetComponentEnabled(false);
    Reset();
    if (const Ref<TopScrollBarController>& band = TopScrollBarController::Instance()) band->StopLoopSound();
    if (const Ref<GachaSequenceController> room = GachaSequenceController::Instance()) room->ShowGachaResultScreen();
}

void OpenMultipleGachaController::OnClickNext()
{
    Reset();
    const Ref<GachaSequenceController> room = GachaSequenceController::Instance();
    if (!room) return;
    if (BonusItems.empty()) room->ShowGachaResultScreen();
    else room->ShowGachaBonusItemsScreen(BonusItems);
}

void OpenMultipleGachaController::Reset()
{
    StopRoutines();
    Empty(CardBoxSpawnPoint);
    CardPackageSequence.clear();
    if (const Ref<OpenSingleGachaController>& opening = OpenSingleGachaController::Instance()) opening->DisableSingleGacha();
    ShowWaysOut(false);
    Switch(ButtonNext, false);
}

void OpenMultipleGachaController::ShowWaysOut(bool shown)
{
    Switch(ButtonSkip, shown);
    Switch(ButtonAuto, shown);
}

List<Ptr<RewardEntry>> OpenMultipleGachaController::LeaveStage()
{
    ContainerAnimator->SetComponentEnabled(false);
    Reset();
    Switch(RemainingCardAmountView, false);
    List<Ptr<RewardEntry>> closed;
    int place = 0;
    for (const RewardItem& reward : CurrentRewardItems) {
        const bool isOpen = place < mCurrentRevealedItemAmount;
        place += reward.TotalItemAmount();
        for (const Ptr<RewardEntry>& entry : {reward.MainRewardEntry, reward.ExtraRewardEntry})
            if (entry && !isOpen) closed.Add(entry);
    }
    closed.AddAll(BonusItems);
    return closed;
}
