#include "gacha/opening/TopScrollBarController.h"

#include "app/assets/ZQXSoundPlayer.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "data/GameConstants.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Guard.h"
#include "engine/core/Random.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "gacha/GachaRewardPoster.h"
#include "gacha/opening/CardPackController.h"
#include "gacha/opening/TopScrollBarItem.h"
#include "items/RewardEntry.h"
#include "tutorial/TutorialController.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

// Seconds for a step, and how much that changes in a frame for each tap
static constexpr float DEFAULT_NORMAL_SPEED = 0.375f, HIGH_SPEED = 0.05f, kSpeedStep = 0.001f;
static constexpr float kStride = 112, kFirstPlace = 439;
static constexpr float kFade = 2.5f, kLongestLoad = 8, kShade = 0.8f;
static constexpr size_t kFewest = 9; // tiles

DESCRIBE(TopScrollBarController)
{
    FIELDS(ScrollingLoopSound, AwesomeText, AwesomeLabel, AwesomeText_Show, AwesomeText_Hide, ItemContainer, ItemTemplate, BarCanvasGroup)
    OPTIONAL_FIELDS(ShadeCanvasGroup) // of the room behind it
}

// ---- What runs on it

// Superstars come often, however few there are of each rarity.
static void FillGroup(List<Ptr<RewardEntry>>& group)
{
    for (size_t i = 0; group.size() < kFewest && i < kFewest - group.size() && i < group.size(); i++) {
        const Ptr<RewardEntry> again = group[i];
        group.Add(again);
    }
}

List<Ptr<RewardEntry>> TopScrollBarController::FillStrip(const List<Ptr<RewardEntry>>& possible)
{
    List<Ptr<RewardEntry>> strip;
    Map<int, List<Ptr<RewardEntry>>> superstars; // by stars
    for (const Ptr<RewardEntry>& entry : possible) {
        if (entry->IsSSPoster()) superstars.Make(entry->ItemRewarded->Rarity).Add(entry);
        else strip.Add(entry);
    }
    for (auto& [stars, group] : superstars) {
        FillGroup(group);
        strip.AddAll(group);
    }
    while (!strip.empty() && strip.size() < kFewest) {
        const Ptr<RewardEntry> again = strip[size_t(Random::Below(strip.Count()))];
        strip.Add(again);
    }
    return strip;
}

void TopScrollBarController::Populate(List<Ptr<RewardEntry>> possible)
{
    if (possible.empty()) return;
    const bool isBeginner = TutorialController::IsInFirstSteps();
    if (isBeginner) {
        List<Ptr<RewardEntry>> first;
        for (std::string_view poster : GameConstants::TUTORIAL_POSTER_IDS) first.Add(New<RewardEntry>(std::string(poster), 1));
        first.RemoveIf([](const Ptr<RewardEntry>& entry) { return !entry->ItemRewarded; });
        if (!first.empty()) possible = first;
    }
    mAllPossibleRewardItems = FillStrip(possible);
    if (!isBeginner) Random::Shuffle(mAllPossibleRewardItems);

    BarCanvasGroup->SetAlpha(0);
    Empty(ItemContainer);
    listCard.clear();
    starAmountObservers.clear();
    Switch(ItemContainer, true);
    Switch(AwesomeText, false);
    ItemSpeed = m_wantedSpeed = DEFAULT_NORMAL_SPEED;
    m_loading.StopWithStarted();
    m_loading = StartRoutine(MakeTiles());
}

// Some a frame: there may be dozens.
Routine TopScrollBarController::MakeTiles()
{
    constexpr int kEachFrame = 2;
    for (const Ptr<RewardEntry>& entry : mAllPossibleRewardItems) {
        const Ref<TopScrollBarItem> tile = Instantiate(ItemTemplate, ItemContainer);
        tile->GetObject().SetName(std::to_string(listCard.size()));
        tile->GetTransform().SetLocalPosition({kFirstPlace - kStride * float(listCard.size()), 0, 0}); // where it will stay
        Guarded("a tile of the band", [&] { tile->Populate(entry); });
        tile->ShowCard();
        Subscribe(tile);
        listCard.Add(tile);
        if (listCard.Count() % kEachFrame == 0) co_await NextFrame();
    }
    ResetScrollBarDataForEachSinglePullGacha();
    co_await LoadPictures();
}

// A picture a frame: superstars are drawn for it. It begins with those that are seen first.
Routine TopScrollBarController::LoadPictures()
{
    co_await EndOfFrame();
    const List<Ref<TopScrollBarItem>> tiles = listCard;
    bool isShown = false;
    for (size_t i = 0; i < tiles.size(); i++) {
        if (tiles[i]) tiles[i]->LoadPicture();
        if (i + 1 < tiles.size() && i + 1 < kFewest) co_await NextFrame();
        else if (!std::exchange(isShown, true)) StartRoutine(ShowWhenLoaded(tiles[i]));
        else co_await NextFrame();
    }
}

Routine TopScrollBarController::ShowWhenLoaded(Ref<TopScrollBarItem> last)
{
    const double end = Clock::Game() + kLongestLoad;
    co_await Until([last, end] { return !last || last->doneLoadingTexture || Clock::Game() > end; });
    if (ShadeCanvasGroup) StartRoutine(FadeTo(ShadeCanvasGroup, kShade, 0));
    isLoadDone = true;
    StartRoutine(FadeTo(BarCanvasGroup, 0, 1));
}

Routine TopScrollBarController::FadeTo(Ref<CanvasGroup> group, float from, float to)
{
    group->SetAlpha(from);
    for (float passed = 0; passed < kFade; passed += Clock::GameDelta()) {
        group->SetAlpha(Lerp(group->GetAlpha(), to, passed / kFade));
        co_await NextFrame();
    }
    group->SetAlpha(to);
}

// ---- Running

// The container glides by one place, then all tiles move up and it begins again: one change a frame, however many there are.
void TopScrollBarController::OnFrame()
{
    if (m_slots.empty()) return;
    if (std::abs(ItemSpeed - m_wantedSpeed) > 0.0001f) {
        const float step = kSpeedStep * float(std::max(m_pushes, 1));
        ItemSpeed = ItemSpeed < m_wantedSpeed ? std::min(ItemSpeed + step, m_wantedSpeed) : std::max(ItemSpeed - step, m_wantedSpeed);
    } else {
        m_pushes = 0;
    }
    m_way += Clock::GameDelta() / ItemSpeed;
    if (m_way >= 1) Step();
    ItemContainer->GetTransform().SetLocalPosition({m_way * kStride, ItemContainer->GetTransform().GetLocalPosition().y, 0});
}

void TopScrollBarController::Step()
{
    const int steps = int(m_way);
    m_way -= float(steps);
    m_slots.RemoveIf([](const Ref<TopScrollBarItem>& tile) { return !tile || !tile->GetObject().IsActiveItself(); });
    if (m_slots.empty()) return;
    std::rotate(m_slots.begin(), m_slots.begin() + steps % m_slots.Count(), m_slots.end());
    PlaceTiles();
}

void TopScrollBarController::PlaceTiles()
{
    for (size_t i = 0; i < m_slots.size(); i++) m_slots[i]->GetTransform().SetLocalPosition({kFirstPlace - kStride * float(i), 0, 0});
}

void TopScrollBarController::ResetScrollBarDataForEachSinglePullGacha()
{
    ItemSpeed = m_wantedSpeed = DEFAULT_NORMAL_SPEED;
    m_pushes = 0;
    m_slots = listCard;
    m_slots.RemoveIf([](const Ref<TopScrollBarItem>& tile) { return !tile; });
    for (const Ref<TopScrollBarItem>& tile : m_slots) {
        Switch(tile, true);
        tile->ShowCard();
    }
    PlaceTiles();
}

void TopScrollBarController::ShowScrollBar()
{
    Switch(ItemContainer, true);
    if (AwesomeText && AwesomeText->IsActive()) PlayTween(AwesomeText_Hide);
    for (const Ref<TopScrollBarItem>& tile : listCard) {
        Switch(tile, true);
        if (tile) tile->ShowCard();
    }
}

void TopScrollBarController::HideScrollBar()
{
    if (BarCanvasGroup) BarCanvasGroup->SetAlpha(0);
}
void TopScrollBarController::ResetShaderAlpha()
{
    if (ShadeCanvasGroup) ShadeCanvasGroup->SetAlpha(kShade);
}

// ---- What the package does

void TopScrollBarController::DidLoadCardPackageData(CardPackController& package)
{
    if (const Ref<ZQXSoundPlayer> player = ZQXSoundPlayer::Instance()) player->PlayLoopSound(ScrollingLoopSound);
    CurrentRewardItem = package.CurrentRewardItem;
    const Ptr<RewardEntry>& main = CurrentRewardItem.MainRewardEntry;
    if (!main || !main->ItemRewarded) return;
    for (const Ptr<RewardEntry>& entry : mAllPossibleRewardItems)
        if (entry->ItemRewarded && entry->ItemRewarded->GetItemID() == main->ItemRewarded->GetItemID() && entry->rewardPoster)
            main->ItemRewarded->RewardPoster = entry->rewardPoster;
}

void TopScrollBarController::DidChangeTheAmountOfActivedStars(CardPackController& package)
{
    const List<Ref<ICardPackageObserver>> told = starAmountObservers;
    for (const Ref<ICardPackageObserver>& observer : told)
        if (observer) Guarded("a tile of the band", [&] { observer->DidChangeTheAmountOfActivedStars(package); });
}

void TopScrollBarController::DidChangeTheAmountOfTaps(CardPackController& package)
{
    m_wantedSpeed = package.CurrentTaps() < 1 ? DEFAULT_NORMAL_SPEED : HIGH_SPEED;
    m_pushes++; // so who taps on makes it faster sooner
}

void TopScrollBarController::WillRevealCardPackage(CardPackController&)
{
    StopLoopSound();
    ShowAwesomeText();
}

void TopScrollBarController::DidRevealCardPackageImmediately(CardPackController&) { ShowAwesomeText(); }

void TopScrollBarController::DidRevealExtraInformation(CardPackController&, bool beginShowRecruitDisplay)
{
    if (beginShowRecruitDisplay) return;
    StopLoopSound();
    ResetScrollBarDataForEachSinglePullGacha();
}

void TopScrollBarController::StopLoopSound()
{
    if (const Ref<ZQXSoundPlayer> player = ZQXSoundPlayer::Instance()) player->StopLoopSound(ScrollingLoopSound);
}

// ---- The headline

void TopScrollBarController::ShowAwesomeText()
{
    m_headline.Stop();
    m_headline = StartRoutine(PlayAwesomeText());
}

Routine TopScrollBarController::PlayAwesomeText()
{
    co_await Seconds(0.2);
    Switch(ItemContainer, false);
    Write(AwesomeLabel, AwesomeTextByRarity());
    Switch(AwesomeText, true);
    PlayTween(AwesomeText_Show);
}

std::string TopScrollBarController::AwesomeTextByRarity() const
{
    const Ptr<RewardEntry>& main = CurrentRewardItem.MainRewardEntry;
    const Ptr<GachaRewardPoster> poster = main && main->ItemRewarded ? main->ItemRewarded->RewardPoster : nullptr;
    return ZQXLocalization::Get("!!GACHA_RESULT_" + (poster ? std::string(NameOf(poster->displayTier)) : "DEFAULT"));
}
