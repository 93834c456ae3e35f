#include "gacha/opening/StarBoxViewController.h"

#include "core/OptionalFields.h"
#include "data/MiscParams.h"
#include "engine/animation/Tween.h"
#include "engine/audio/AudioClip.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "gacha/opening/CardPackController.h"
#include "items/RewardEntry.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

// Seconds
static constexpr float kUntilFlight = 0.5f, kFlight = 0.25f, kUntilBurst = 2.9f, kEffect = 1;

DESCRIBE(StarBoxItem) { FIELDS(ShowStarTween, ActivatedStar) }
DESCRIBE(StarBoxViewController)
{
    FIELDS(SlotContainer, SlotTemplate, CardStarTemplate, ImpactSound, Stars)
    OPTIONAL_FIELDS(StarEffects)
}

// ---- One place

void StarBoxItem::Dress(const Ptr<Sprite>& star, const Ref<SceneObject>& effect)
{
    m_effect = effect;
    if (const Ref<Image> image = ActivatedStar->GetComponent<Image>()) image->SetSprite(star);
}

void StarBoxItem::PlayStarEffect()
{
    ActivatedStar->SetActive(true);
    ShowStarTween->OnFinished.clear();
    ShowStarTween->PlayWithCallback(Bind(this, [](StarBoxItem& self) {
        if (self.m_effect) DestroySoon(Instantiate(self.m_effect, self.ActivatedStar), kEffect);
    }));
}

void StarBoxItem::Reset()
{
    Tween::Stop(ActivatedStar);
    ActivatedStar->GetTransform().SetLocalPosition({});
    ActivatedStar->GetTransform().SetLocalScale({});
    Empty(ActivatedStar);
    ShowStarTween->ResetToBeginning();
    ActivatedStar->SetActive(false);
}

// ---- All of them

void StarBoxViewController::OnCreated()
{
    Singleton::OnCreated();
    if (!SlotTemplate) return;
    for (int i = 0; i < MiscParams::Instance().GachaMaxStars; i++) starBoxItems.Add(Instantiate(SlotTemplate, SlotContainer));
}

void StarBoxViewController::Reset()
{
    for (const Ref<StarBoxItem>& item : starBoxItems) item->Reset();
}

template <class T>
static T OfTier(const List<T>& list, int tier, size_t others)
{
    const size_t place = tier >= 0 && tier < 3 ? size_t(tier) : others;
    return place < list.size() ? list[place] : T();
}

void StarBoxViewController::DidLoadCardPackageData(CardPackController& package)
{
    const Ptr<RewardEntry>& entry = package.CurrentRewardEntry;
    m_tier = entry && entry->ItemRewarded ? entry->ItemRewarded->Tier() : -1;
    for (const Ref<StarBoxItem>& item : starBoxItems) {
        item->Reset();
        item->Dress(OfTier(Stars, m_tier, 3), OfTier(StarEffects, m_tier, 2));
    }
}

void StarBoxViewController::DidChangeTheAmountOfActivedStars(CardPackController& package)
{
    const int lit = package.CurrentReavealStarAmount();
    if (!package.isRevealSuperStar || !HasPlacesFor(lit)) return;
    PlaySound(ImpactSound);
    starBoxItems[size_t(lit - 1)]->PlayStarEffect();
}

// ---- From here onto the card

void StarBoxViewController::WillRevealCardPackage(CardPackController& package)
{
    if (package.isRevealSuperStar) StartRoutine(MoveStars(&package));
}

Routine StarBoxViewController::MoveStars(Ref<CardPackController> package)
{
    co_await Seconds(kUntilFlight);
    if (!package || package->isRevealCardPackageImmediately || !HasPlacesFor(package->TotalStarAmount())) co_return;
    size_t place = 0;
    for (const Ref<SceneObject>& destination : package->DestinationStars(package->TotalStarAmount())) {
        const Ref<StarBoxItem> item = starBoxItems[place++];
        const Ref<SceneObject>& star = item->ActivatedStar;
        const Vector3 from = star->GetTransform().GetPosition(), to = destination->GetTransform().GetPosition();
        Tween::Path(star, {from, from + (to - from) / 5, to}, kFlight)
            .With(Ease::Linear)
            .OnEnd(Bind(this, [item, destination](StarBoxViewController& self) { self.SpawnStarItemsOnCardPackage(item, destination); }));
        Tween::Scale(star, {2, 2, 2}, 0.1125f).With(Ease::Linear);
        Tween::Scale(star, {1.5f, 1.5f, 1.5f}, 0.1375f).With(Ease::Linear).After(0.18f);
    }
}

void StarBoxViewController::SpawnStarItemsOnCardPackage(const Ref<StarBoxItem>& from, const Ref<SceneObject>& destination)
{
    from->Reset();
    if (!destination) return;
    const Ref<CardPackage_StarItem> star = Instantiate(CardStarTemplate, destination);
    if (const Ref<Image> image = star->GetComponentBelow<Image>()) image->SetSprite(OfTier(Stars, m_tier, 3));
    star->GetTransform().SetLocalPosition({});
    if (const Ref<SceneObject> effect = OfTier(StarEffects, m_tier, 2)) {
        star->StarRevealEffect = Instantiate(effect, star->StarEffectContainer);
        star->StarRevealEffect->SetActive(false);
    }
    cardPackageStarList.Add(star);
}

void StarBoxViewController::RevealCardPackage(CardPackController& package)
{
    m_burst.Stop();
    m_burst = StartRoutine(BurstStars(&package));
}

Routine StarBoxViewController::BurstStars(Ref<CardPackController>)
{
    co_await Seconds(kUntilBurst);
    for (const Ref<CardPackage_StarItem>& star : std::exchange(cardPackageStarList, {}))
        if (star) star->PlayStarRevealEffect();
}

void StarBoxViewController::DidRevealCardPackageImmediately(CardPackController& package)
{
    m_burst.Stop();
    cardPackageStarList.clear();
    if (!package.isRevealSuperStar || !HasPlacesFor(package.TotalStarAmount())) return;
    size_t place = 0;
    for (const Ref<SceneObject>& destination : package.DestinationStars(package.TotalStarAmount()))
        if (destination && destination->IsActiveItself()) SpawnStarItemsOnCardPackage(starBoxItems[place++], destination);
}
