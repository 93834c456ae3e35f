#include "gacha/opening/GachaTray.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/EngineExtensions.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/core/Numbers.h"
#include "engine/core/Random.h"
#include "engine/scene/Find.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "gacha/GachaEventData.h"
#include "gacha/opening/GachaContainerTileScript.h"
#include "gacha/opening/GachaSequenceController.h"
#include "gacha/opening/OpenMultipleGachaController.h"
#include "gacha/opening/TopScrollBarController.h"
#include "gacha/results/GachaTrayBigContainerScript.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"
#include "superstars/tiles/PosterTileScript.h"
#include "tutorial/TutorialController.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"
#include "ui/tweens/UITweener.h"

DESCRIBE(GachaTray)
{
    TEMPLATE("Prefabs/Opening/Tray");
    FIELDS(BigTrayPanel, BigContainerParent, SmallContainerParent, SkipButton, SmallContainerPrefab, BigContainerPrefab)
    FIELD(GachaTrayGridSmall).Size(7);
    FIELD(GachaTrayGridBig).Size(3);
    FIELDS(ShowSmallTrayTween, HideSmallTrayTween, ShowSmallTrayButtonsTween, HideSmallTrayButtonsTween, GachaCount, SkipButtonText)
    FIELDS(CounterCurrencyIcon, val_CounterCurrencyTotal, ShowCounterTween, HideCounterTween, ChangeCounterTween, TickUpCounterTween,
        ShowCounterNowTween)
    OPTIONAL_FIELDS(FlyingContainerPrefab, GachaBoxSpawnPoint, GachaFlyCardStartPoint, GachaBoxTitleBarGroup, GachaBoxName, Eye,
        TrayTravelSpeed, mSmallTrayCenter, mBigTrayCenter, FlyingCardScale, CardFlyDuration1, CardFlyDuration2)
    FIELDS(CardFlySpawnRandom, CardFlyDestRandom, CardFirstHeight)
    OPERATIONS(NewGachaTrayRevealSequence)
    BUTTONS(OnClickAuto, OnClickSkipTraySequence)
}

static bool IsConverted(const RewardEntry& entry) { return entry.GetItemType() == InventoryItemType::Skin && entry.ConvertedToItem; }

// The server has credited all of it already.
void GachaTray::Begin(const List<Ptr<RewardEntry>>& entries)
{
    m_entries = entries;
    m_new.clear();
    for (const Ptr<RewardEntry>& entry : entries) {
        const auto isSame = [&](const Ptr<RewardEntry>& other) { return other->itemID == entry->itemID; };
        if (!PlayerInfoScript::Resources().IsInventoryItemAlreadyCollected(*entry) && !m_new.Any(isSame)) m_new.Add(entry);
    }
    currencyCounters.clear();
    for (const Ptr<RewardEntry>& entry : entries) {
        if (!IsConverted(*entry) || entry->ConvertedToItem->GetItemType() != InventoryItemType::Currency) continue;
        const std::string& id = entry->ConvertedToItem->ItemRewarded->Currency->ID;
        if (!currencyCounters.Contains(id)) currencyCounters.Set(id, PlayerInfoScript::Resources().GetCurrencyAmount(id));
        currencyCounters[id] -= entry->ConvertedToItem->Amount;
    }
}

void GachaTray::Reset()
{
    m_reveal.Stop();
    m_stars.Stop();
    Empty(GachaBoxSpawnPoint);
    Switch(GachaBoxTitleBarGroup, false);
    Switch(BigTrayPanel, false);
    Switch(BigContainerParent, false);
    PlayTween(HideSmallTrayTween);
    PlayTween(HideSmallTrayButtonsTween);
    mLastRewardIdxSmall = mLastRewardIdxBig = 0;
}

void GachaTray::OnClickSkipTraySequence()
{
    m_reveal.Stop();
    m_stars.Stop();
    if (const Ref<GachaSequenceController> room = GachaSequenceController::Instance()) room->ShowGachaResultScreen();
}

// ---- The trays: closed before the middle, then one after the other

static void Fill(GachaContainerTileScript& container, const Ptr<RewardEntry>& entry)
{
    if (entry) {
        container.Populate(entry, PosterTileMode::PosterReveal, /*isSummary=*/false);
        container.SetPosterTileOnClickCallback(nullptr);
    }
    container.TileMode = GachaContainerTileMode::NewGachaTray;
}
static void Fill(GachaTrayBigContainerScript& container, const Ptr<RewardEntry>& entry)
{
    if (entry) container.Populate(entry, /*withTile=*/true, /*withStars=*/true);
}

template <class Container>
void GachaTray::Place(List<Ref<Container>>& tray, const Ref<Container>& prefab, const Ref<SceneObject>& parent,
    const List<Ref<SceneObject>>& anchors, int slot, const Ptr<RewardEntry>& entry)
{
    Ref<Container>& container = tray[size_t(slot)];
    if (!container) container = Instantiate(prefab, parent);
    SceneObject& object = container->GetObject();
    object.SetName(std::to_string(slot) + "_" + (entry && entry->ItemRewarded ? entry->ItemRewarded->GetItemID() : "null"));
    object.GetTransform().SetPosition(anchors[size_t(slot)]->GetTransform().GetPosition());
    object.GetTransform().SetLocalEulerAngles({});
    EngineExtensions::ChangeLayer(object, anchors[size_t(slot)]->GetLayer());
    object.SetActive(bool(entry));
    Fill(*container, entry);
    container->Slot = slot;
}

void GachaTray::InitTrays()
{
    GachaTraySmallTiles.resize(GachaTrayGridSmall.size());
    GachaTrayBigTiles.resize(GachaTrayGridBig.size());
    for (int slot = 0; slot < GachaTrayGridSmall.Count(); slot++)
        Place(GachaTraySmallTiles, SmallContainerPrefab, SmallContainerParent, GachaTrayGridSmall, slot,
            slot < mSmallTrayCenter ? nullptr : Next(mLastRewardIdxSmall));
    for (int slot = 0; slot < GachaTrayGridBig.Count(); slot++)
        Place(GachaTrayBigTiles, BigContainerPrefab, BigContainerParent, GachaTrayGridBig, slot,
            slot < mBigTrayCenter ? nullptr : Next(mLastRewardIdxBig));
}

// Each takes the place before its own; the first becomes the last, and brings the next reward.
template <class Container>
void GachaTray::Shift(List<Ref<Container>>& tray, const List<Ref<SceneObject>>& anchors, size_t& next)
{
    for (const Ref<Container>& container : tray) {
        if (!container) continue;
        const bool wraps = container->Slot == 0;
        container->Slot = wraps ? anchors.Count() - 1 : container->Slot - 1;
        const Vector3 place = anchors[size_t(container->Slot)]->GetTransform().GetPosition();
        SceneObject& object = container->GetObject();
        if (wraps) {
            const Ptr<RewardEntry> entry = Next(next);
            object.SetActive(bool(entry));
            Fill(*container, entry);
        }
        if (wraps || !object.IsActiveItself()) object.GetTransform().SetPosition(place);
        else Tween::Position(&object, place, TrayTravelSpeed).With(Ease::QuadOut);
    }
}

void GachaTray::ShiftTrays()
{
    Shift(GachaTraySmallTiles, GachaTrayGridSmall, mLastRewardIdxSmall);
    Shift(GachaTrayBigTiles, GachaTrayGridBig, mLastRewardIdxBig);
}

template <class Container>
static Ref<Container> InSlot(const List<Ref<Container>>& tray, int slot)
{
    return tray.Find([&](const Ref<Container>& container) { return container && container->Slot == slot; });
}

Routine GachaTray::RevealSequence()
{
    const std::string total = "/" + std::to_string(m_entries.size());
    if (TutorialController::IsInFirstSteps()) Switch(SkipButton, false);
    Write(SkipButtonText, ZQXLocalization::Get(m_entries.size() < 2 ? "!!BUTTON_NEXT" : "!!BUTTON_SKIP_ALL"));
    Write(GachaCount, "0" + total);
    InitTrays();
    if (m_entries.size() > 1) PlayTween(ShowSmallTrayTween);
    PlayTween(ShowSmallTrayButtonsTween);
    co_await Seconds(0.5);
    Switch(BigTrayPanel, true);
    Switch(BigContainerParent, true);
    for (size_t i = 0; i < m_entries.size(); i++) {
        co_await RevealOne(m_entries[i]);
        Write(GachaCount, Grouped(i + 1) + total);
        if (i + 1 == m_entries.size()) break;
        ShiftTrays();
        co_await Seconds(TrayTravelSpeed);
    }
    Switch(SkipButton, true);
    Write(SkipButtonText, ZQXLocalization::Get("!!BUTTON_NEXT"));
}

Routine GachaTray::RevealOne(Ptr<RewardEntry> entry)
{
    const Ref<GachaTrayBigContainerScript> big = InSlot(GachaTrayBigTiles, mBigTrayCenter);
    const Ref<GachaContainerTileScript> small = InSlot(GachaTraySmallTiles, mSmallTrayCenter);
    if (!big || !entry->ItemRewarded) co_return;
    const bool isNew = m_new.Contains(entry);
    if (isNew) PlayerInfoScript::Resources().AddInventoryItemToCollectedList(*entry);
    const InventoryItemType type = entry->GetItemType();
    const bool isSkin = type == InventoryItemType::Skin, isConverted = IsConverted(*entry);
    const bool isPlain = (type == InventoryItemType::Poster && entry->ItemRewarded->Rarity == 0) || type == InventoryItemType::Token;

    if (isNew && !isPlain && !isSkin) {
        m_stars.Stop();
        m_stars = StartRoutine(big->ShowStarSequence());
        co_await m_stars;
    } else if (isSkin && !isConverted) {
        co_await big->ShowShatter();
    } else {
        co_await Seconds(0.5);
        big->RevealContent(true);
        big->PlayNotNewVFX();
    }
    if (isConverted) {
        big->PlaySkinDuplicateTween();
        co_await Seconds(0.3);
    }
    if (m_entries.size() > 1 && small) co_await TurnSmall();
    if (isConverted) {
        big->PlaySkinFlipOverTween();
        co_await Seconds(0.2);
        if (small) small->ShowSkinConvertedToCurrency();
        co_await Seconds(0.3);
        if (const Ptr<CurrencyData>& currency = entry->ConvertedToItem->ItemRewarded->Currency)
            DisplayCounter(currency, entry->ConvertedToItem->Amount);
        co_await Seconds(1);
    }
    co_await Seconds(0.2);
}

Routine GachaTray::TurnSmall()
{
    const Ref<GachaContainerTileScript> small = InSlot(GachaTraySmallTiles, mSmallTrayCenter);
    for (float t = 0; t <= 1 && small; t += Clock::GameDelta() / 0.3f) {
        small->GetTransform().SetLocalEulerAngles({0, 180 * t, 0});
        co_await NextFrame();
    }
    if (!small) co_return;
    small->GetTransform().SetLocalEulerAngles({});
    small->RevealContent(/*onGrid=*/true);
}

// ---- The counter

void GachaTray::DisplayCounter(const Ptr<CurrencyData>& currency, int awarded)
{
    int64_t& counted = currencyCounters.Make(currency->ID);
    const int64_t from = std::exchange(counted, counted + awarded);
    const bool changes = isCounterVisible && currentCurrencyID != currency->ID;
    PlayTween(!isCounterVisible ? ShowCounterTween : changes ? ChangeCounterTween : ShowCounterNowTween);
    isCounterVisible = true;
    currentCurrencyID = currency->ID;
    m_counter.Stop(); // with the wait after which it would hide
    m_counter = StartRoutine(CountUp(currency, from, counted, changes));
}

Routine GachaTray::CountUp(Ptr<CurrencyData> currency, int64_t from, int64_t to, bool changes)
{
    if (changes) co_await Seconds(0.1);
    if (CounterCurrencyIcon) ZQXResourceManager::LoadOnDemandLooseTextureToImage(currency->IconTexture, CounterCurrencyIcon);
    Write(val_CounterCurrencyTotal, Grouped(from));
    co_await Seconds(0.2);
    PlayTween(TickUpCounterTween);
    const bool hasTween = TickUpCounterTween && !TickUpCounterTween->Tweens().empty();
    const double duration = hasTween ? std::max(TickUpCounterTween->Tweens()[0]->duration, 0.01f) : 0.5;
    for (double shown = double(from); shown < double(to); shown += Clock::GameDelta() * double(to - from) / duration) {
        Write(val_CounterCurrencyTotal, Grouped(int64_t(RoundHalfEven(shown))));
        co_await NextFrame();
    }
    Write(val_CounterCurrencyTotal, Grouped(to));
    co_await Seconds(0.5);
    isCounterVisible = false;
    PlayTween(HideCounterTween);
}

// ---- Cards that fly at the player, out of the event's own box

static float Spread(float most) { return Random::Between(-most, most); }

static Vector2 InDisc()
{
    Vector2 point;
    do point = {Spread(1), Spread(1)};
    while (point.Length() > 1);
    return point;
}

Routine GachaTray::CardFlyToCam(Ptr<RewardEntry> entry)
{
    if (!FlyingContainerPrefab || !GachaFlyCardStartPoint || !Eye) co_return;
    constexpr float kNear = 3; // so much larger is what has come close
    const Ref<GachaTrayBigContainerScript> card = Instantiate(FlyingContainerPrefab, GachaFlyCardStartPoint);
    Transform& place = card->GetTransform();
    place.SetLocalScale(place.GetLocalScale() * FlyingCardScale);
    card->Populate(entry, /*withTile=*/false, /*withStars=*/false);
    EngineExtensions::ChangeLayer(card->GetObject(), GachaFlyCardStartPoint->GetLayer());

    const Transform& from = GachaFlyCardStartPoint->GetTransform();
    const Vector2 aside = InDisc() * CardFlySpawnRandom, missed = InDisc();
    const Vector3 start = from.ToWorld({aside.x, 0, aside.y}), top = from.ToWorld({aside.x, CardFirstHeight, aside.y});
    const Vector3 end = Eye->GetTransform().ToWorld({missed.x, missed.y, CardFlyDestRandom});
    place.SetPosition(start);
    place.SetLocalEulerAngles({Spread(5), Spread(5), Spread(5)});
    co_await Tween::Path(card, {start, top}, CardFlyDuration1).With(Ease::CubicOut);
    Tween::Rotation(card, {Spread(45), Spread(45), Spread(45)}, CardFlyDuration2);
    Tween::Scale(card, place.GetLocalScale() * kNear, CardFlyDuration2);
    co_await Tween::Path(card, {top, end}, CardFlyDuration2).With(Ease::Linear);
    if (card) DestroySoon(&card->GetObject());
}

void GachaTray::PopulateGachaBox(const Ptr<GachaEventData>& event)
{
    const Ref<SceneObject> prefab = event ? ZQXResourceManager::LoadTemplate(event->GachaBoxPrefab) : nullptr;
    if (prefab && GachaBoxSpawnPoint) {
        const Ref<SceneObject> box = Instantiate(prefab, GachaBoxSpawnPoint);
        EngineExtensions::ChangeLayer(*box, GachaBoxSpawnPoint->GetLayer());
        GachaBoxAnimator = box->GetComponent<Animator>();
        GachaFlyCardStartPoint = FindBelow(*box, "CardFlyStartPoint");
    }
    Write(GachaCount, "");
    Write(GachaBoxName, event ? ZQXLocalization::Get(event->Name) : "");
    Switch(GachaBoxTitleBarGroup, true);
}

void GachaTray::OnClickAuto()
{
    const Ref<GachaSequenceController> room = GachaSequenceController::Instance();
    const Ref<OpenMultipleGachaController>& opening = OpenMultipleGachaController::Instance();
    if (!room || !opening) return;
    const List<Ptr<RewardEntry>> closed = opening->LeaveStage();
    if (const Ref<TopScrollBarController>& band = TopScrollBarController::Instance()) band->StopLoopSound();
    const Ptr<GachaEventStatus>& event = room->GetCurrentGachaEvent();
    PopulateGachaBox(event ? event->Event : nullptr);
    m_reveal = StartRoutine(FlyAndReveal(closed));
}

Routine GachaTray::FlyAndReveal(List<Ptr<RewardEntry>> entries)
{
    constexpr size_t kMostThatFly = 3;
    constexpr float kUntilBoxIsOpen = 0.4f, kBetween = 0.25f; // seconds
    Switch(BigTrayPanel, true);
    co_await Seconds(kUntilBoxIsOpen);
    RoutineHandle last;
    for (size_t i = 0; i < std::min(entries.size(), kMostThatFly); i++) {
        last = StartRoutine(CardFlyToCam(entries[i]));
        co_await Seconds(kBetween);
    }
    co_await last;
    Empty(GachaBoxSpawnPoint);
    m_entries = entries;
    co_await RevealSequence();
}
