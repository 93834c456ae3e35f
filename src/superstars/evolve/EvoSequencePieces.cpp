// What flies through the celebration: tokens, the poster and its stars; and the row of stars that they strike.
#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXSoundPlayer.h"
#include "app/profile/inventory/InventoryTileScript.h"
#include "core/EngineExtensions.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/core/Random.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/Text.h"
#include "items/tiles/ItemManager.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/evolve/EvoSequenceController.h"
#include "superstars/evolve/EvoSequenceTokenTileScript.h"
#include "superstars/hub/RosterSuperstarDetailsController.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/stage/FrontEndWrestlerController.h"
#include "superstars/tiles/PosterTileScript.h"
#include "superstars/tiles/RarityStarTileScript.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"
#include "ui/tweens/UITweener.h"

using Mode = EvoSequenceMode;

static bool UsesTokens(Mode mode) { return mode == Mode::Enhance || mode == Mode::Evo; }

const List<Ref<InventoryTileScript>>& EvoSequenceController::TokenTiles() const
{
    static const List<Ref<InventoryTileScript>> none;
    return mDetailCtr ? mDetailCtr->TokenTiles() : none;
}

// ---- Copies

EvoSequenceController::Flight EvoSequenceController::GetDuplicatedObj(int index, bool isToken)
{
    const bool isNumbered = currentAnimMode == AnimSequenceMode::FusingAndFilling_6Stars && !isToken;
    const Ref<SceneObject> copy = Instantiate(FlyingTokenTemplate);
    const Flight flight{copy, copy->GetComponent<EvoSequenceTokenTileScript>()};

    Ref<SceneObject> source;
    Ptr<Sprite> sprite;
    std::string number;
    Color numberColor;
    if (isToken) {
        const Ref<InventoryTileScript>& tile = TokenTiles()[size_t(index)];
        source = &tile->GetObject();
        sprite = tile->ItemImage ? tile->ItemImage->GetSprite() : nullptr;
    } else {
        source = mFusingStars[size_t(index)];
        if (const Ref<Image> image = source->GetComponent<Image>()) sprite = image->GetSprite();
        if (isNumbered) {
            const Ref<Text> label = source->GetComponentBelow<Text>(Inactive::Include);
            if (label && index == mFusingStars.Count() - 1) {
                number = label->GetText();
                numberColor = label->GetColor();
            }
            source = mFusingStars[0]; // they all leave from one
            const WrestlerTier tier = mNewWrestler->Form->Tier();
            const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance();
            if (mCurrentEvoMode == Mode::FillUpHollowStar)
                sprite = index < mNewWrestler->StartedRarity ? sprites->GetNewRarityStarSprite(tier)
                                                             : sprites->GetNewBlankRarityStarSprite(tier);
        }
    }
    const Vector3 sourceScale = source->GetTransform().GetLocalScale();
    flight.script->Populate(source->GetTransform(), sprite, number);
    if (!number.empty()) flight.script->SetColorFor6Stars(numberColor);
    copy->SetName(copy->GetName() + "flyingToken_(" + std::to_string(index) + ")");
    copy->SetParent(&FlyingTokenParent->GetObject());
    EngineExtensions::ChangeLayer(*copy, FlyingTokenParent->GetObject().GetLayer());
    float factor = 1;
    if (isNumbered) {
        const bool isLast = index == mFusingStars.Count() - 1;
        factor = mCurrentEvoMode == Mode::Fuse ? (isLast ? 0.6f : 0.4f) : (isLast ? 0.8f : 0.6f);
    }
    copy->GetTransform().SetLocalScale(isToken ? Vector3{1, 1, 1} : sourceScale * factor);
    copy->SetActive(false);
    return flight;
}

// ---- The poster

Ref<PosterTileScript> EvoSequenceController::MakePoster()
{
    PosterDataManager& posters = PosterDataManager::Instance();
    const bool isWithoutPoster = mCurrentEvoMode == Mode::FillUpHollowStar || isFuseByShard; // what he has become stands for it
    Ptr<PosterData> poster = isWithoutPoster ? posters.GetPoster(mNewWrestler->Form->ID) : mPrevWrestler->GetFusePoster();
    if (!poster) poster = posters.GetMostRarePoster(mNewWrestler->Form->GroupID());
    const Ref<ItemManager>& items = ItemManager::Instance();
    if (!poster || !items) return nullptr;
    const Ref<PosterTileScript> tile =
        Instantiate(items->PosterTilePrefab(), &FlyingTokenParent->GetObject())->GetComponentBelow<PosterTileScript>(Inactive::Include);
    tile->TileMode = PosterTileMode::PosterReveal;
    tile->Populate(poster, 1, Bind(this, &EvoSequenceController::OnPosterPicture));
    if (isWithoutPoster)
        WrestlerTileScript::SetRarityStars(
            mNewWrestler, tile->RarityStars, tile->newRarityStar, tile->txtNewRarityStar, tile->RarityParent);
    return tile;
}

// The paper that will burn has been made before it came.
void EvoSequenceController::OnPosterPicture(const Ptr<Texture>&)
{
    const Ref<SceneObject> flying = m_flights.empty() ? mBurningPoster : m_flights[0].object;
    const Ref<SceneObject> paper = flying ? FindBelow(*flying, "Paper") : nullptr;
    if (const Ref<Image> picture = paper ? paper->GetComponent<Image>() : nullptr) picture->SetSprite(PosterSprite());
}

Ptr<Sprite> EvoSequenceController::PosterSprite() const
{
    return mPosterScript && mPosterScript->PosterIcon ? mPosterScript->PosterIcon->GetSprite() : nullptr;
}

void EvoSequenceController::SetupFlyingPoster()
{
    const int rarity = mNewWrestler->Form->Rarity();
    const bool isNumbered = currentAnimMode == AnimSequenceMode::FusingAndFilling_6Stars;
    mPosterScript = MakePoster();
    if (!mPosterScript) return; // the row of stars changes all the same
    const Ref<SceneObject> poster = &mPosterScript->GetObject();
    const bool isFilling = mCurrentEvoMode == Mode::FillUpHollowStar;
    mFusingPosterRarity = isFilling || isFuseByShard ? rarity : mPosterScript->Poster->Rarity();
    if (isFilling) {
        mPosterScript->ReUpdatePosterStar(*mNewWrestler);
        if (mNewWrestler->StartedRarity < rarity && isNumbered) mPosterScript->SetHollowFor6Star();
    }

    const Ref<FrontEndWrestlerController> stage = FrontEndWrestlerController::Instance();
    const Ref<SceneObject> burning = ZQXLODManager::IsLowEndDevice() || !stage ? nullptr : stage->GetBurningPoster(0);
    const Ref<SceneObject> flying = burning ? burning : poster;
    if (burning) {
        const Ref<SceneObject> place = FindBelow(*burning, "PosterSpawnPoint");
        poster->SetParent(place ? place : burning, Keep::Local);
        poster->GetTransform().SetLocalPosition({});
        poster->GetTransform().SetLocalScale({0.2f, 0.2f, 0.2f});
        Switch(mPosterScript->PosterIcon, false);
    }
    EngineExtensions::ChangeLayer(*flying, FlyingTokenParent->GetObject().GetLayer());
    flying->GetTransform().SetPosition(mHubCtr ? mHubCtr->PosterSpawnPos() : FlyStartTarget->GetPosition());
    flying->SetActive(false);
    m_flights.Add({flying, nullptr});

    const Ref<SceneObject> badge = mFusingPosterRarity > 5 && isNumbered ? mPosterScript->GetNewStar_R56() : nullptr;
    for (int i = 0; i < mFusingPosterRarity; i++) {
        if (badge && i == 0) mFusingStars.Add(badge);
        else if (badge) {
            const Ref<SceneObject> star = Instantiate(badge, poster);
            star->SetName("NewStar_" + std::to_string(i));
            star->SetActive(false);
            mFusingStars.Add(star);
        } else if (i < mPosterScript->RarityStars.Count()) mFusingStars.Add(mPosterScript->RarityStars[size_t(i)]);
    }
    Switch(mPosterScript->RarityParent, !isNumbered);
}

Routine EvoSequenceController::SpawnBurn()
{
    if (!mPosterScript) co_return;
    if (ZQXLODManager::IsLowEndDevice() || !mBurningPoster || mBurningPoster == Ref<SceneObject>(&mPosterScript->GetObject()))
        mPosterScript->BurnPoster();
    else {
        DestroySoon(&mPosterScript->GetObject());
        mPosterScript = nullptr;
        if (const Ref<FrontEndWrestlerController> stage = FrontEndWrestlerController::Instance()) stage->TriggerBurning(mBurningPoster, 0);
    }
    co_await NextFrame();
}

// ---- Flights

List<Vector3> EvoSequenceController::GetFlyPath(const SceneObject& object, Vector3 from, Vector3 to) const
{
    const float unit = GetTransform().GetWorldScale().x; // a canvas is measured in pixels from outside
    const Vector3 middle = (from + to) * 0.5f + Vector3{FlyDistanceAmplitudeX, FlyDistanceAmplitudeY, 0} * unit;
    return {object.GetTransform().GetPosition(), middle, to};
}

Routine EvoSequenceController::FlyTokenOut()
{
    for (int i = m_flights.Count() - 1; i >= 0; i--) {
        const Flight flight = m_flights[size_t(i)];
        if (!flight.object) continue;
        mFlyingCount++;
        flight.object->SetActive(true);
        flight.script->BeginFlight(FlyStartVFXTemplate);
        const Vector3 target = FlyStartTarget->GetPosition();
        Tween::Path(flight.object, GetFlyPath(*flight.object, flight.object->GetTransform().GetPosition(), target), FlyOutDuration)
            .With(FlyCurveEase)
            .OnEnd(Bind(this, [i](EvoSequenceController& self) { self.TriggerFlyAnimator(i); }));
        if (i < TokenTiles().Count()) PlayTween(TokenTiles()[size_t(i)]->FadeOutTween);
        co_await Seconds(FlyInterval);
    }
}

void EvoSequenceController::TriggerFlyAnimator(int index)
{
    if (index >= m_flights.Count() || !m_flights[size_t(index)].script) return;
    m_flights[size_t(index)].script->PlayLoop();
    StartRoutine(DisableAnimator(index));
}

Routine EvoSequenceController::DisableAnimator(int index)
{
    const Ref<EvoSequenceTokenTileScript> script = m_flights[size_t(index)].script;
    co_await Seconds(script->LoopSeconds());
    if (script) script->StopAnimator();
    FlyTokenIn(index);
}

void EvoSequenceController::FlyTokenIn(int index)
{
    if (index >= m_flights.Count() || !m_flights[size_t(index)].object) return;
    const Flight flight = m_flights[size_t(index)];
    const bool isToken = UsesTokens(mCurrentEvoMode), isWeak = ZQXLODManager::IsLowEndDevice();
    flight.object->SetActive(true);
    const Transform& target = isToken ? mSlotObjects[size_t(index)]->GetTransform() : *PosterBurnTarget;
    const float scale = isToken ? GetTargetSlotScale(index) : isWeak ? PosterBurnTarget->GetLocalScale().x : PosterMeshTargetSize;
    const Tween way = Tween::Path(
        flight.object, GetFlyPath(*flight.object, flight.object->GetTransform().GetPosition(), target.GetPosition()), FlyInDuration)
                          .With(FlyInCurveEase);
    if (isToken)
        way.OnEnd(Bind(
            this, [script = flight.script](EvoSequenceController& self) { self.DestroyFlyFx(script ? script->FlyTokenFxObj : nullptr); }));
    Tween::Scale(flight.object, {scale, scale, 1}, FlyInDuration).With(FlyInCurveEase);
    if (isToken) return;
    if (isWeak) {
        const Ref<UITweenController> flip = mPosterScript ? mPosterScript->FlipTween : nullptr;
        if (!flip) return;
        for (const Ref<UITweener>& tween : flip->Tweens()) tween->duration = FlyInDuration;
        flip->Play();
    } else Tween::Rotation(flight.object, {0, 720, 0}, FlyInDuration).With(FlyInCurveEase);
}

// The tokens take the middle of the table.
float EvoSequenceController::GetTargetSlotScale(int index) const
{
    const int count = m_flights.Count();
    const List<float>& scales = count % 2 ? OddSlotScales : EvenSlotScales;
    if (scales.empty()) return 1;
    return scales[size_t(std::clamp(index + (scales.Count() - count) / 2, 0, scales.Count() - 1))];
}

void EvoSequenceController::DestroyFlyFx(const Ref<SceneObject>& object)
{
    DestroySoon(object, 0.5f);
    mFlyingCount--;
}

// ---- The row of stars

Ref<Transform> EvoSequenceController::GetStarTargetForEnergy(int index) const
{
    const SceneObject& row = RarityStarRoot->GetObject();
    return row.ChildCount() == m_flights.Count() && index < row.ChildCount() ? Ref<Transform>(&row.GetChild(index).GetTransform())
                                                                             : RarityStarRoot;
}

void EvoSequenceController::GlowStars()
{
    if (mEnergyShotCount++ > 0) return;
    for (const Ref<RarityStarTileScript>& star : mStarObjects) StartRoutine(StaggerStarGlow(star));
    PlayTween(GrowStarGridTween);
}

Routine EvoSequenceController::StaggerStarGlow(Ref<RarityStarTileScript> star)
{
    co_await Seconds(Random::Between(0.0f, 0.2f));
    if (mSkipAnimation || !star) co_return;
    if (star->AmbientTween) star->AmbientTween->StopAndReset();
    PlayTween(star->GlowTween);
}

void EvoSequenceController::PopulateStars(const WrestlerItem& wrestler, bool ambient)
{
    for (const Ref<RarityStarTileScript>& star : mStarObjects)
        if (star) DestroySoon(&star->GetObject());
    mStarObjects.clear();
    for (int i = 0; i < wrestler.Form->Rarity(); i++) {
        const Ref<SceneObject> object = Instantiate(RarityStarTemplate, &RarityStarRoot->GetObject());
        if (const Ref<RarityStarTileScript> star = object->GetComponent<RarityStarTileScript>()) {
            mStarObjects.Add(star);
            if (ambient) PlayTween(star->AmbientTween);
        }
        object->SetActive(false);
    }
    WrestlerTileScript::SetRarityStars(wrestler, mStarObjects);
}

Routine EvoSequenceController::StaggerRarityStar()
{
    const Ref<ZQXSoundPlayer> player = ZQXSoundPlayer::Instance();
    const int rarity = mNewWrestler->Form->Rarity();
    if (currentAnimMode != AnimSequenceMode::EvoAndEnhance_6Stars) {
        PopulateStars(*mNewWrestler, false);
        for (const Ref<RarityStarTileScript>& star : mStarObjects) Switch(star, false);
    }
    for (int i = 0; i < mStarObjects.Count(); i++) {
        const Ref<RarityStarTileScript> star = mStarObjects[size_t(i)];
        if (!star) continue;
        Switch(star, i < rarity);
        if (i < rarity) {
            PlayTween(star->EvolveTween);
            if (StarburstFXTemplate) Instantiate(StarburstFXTemplate, &star->GetObject())->SetActive(true);
            if (player) player->PlayOneShot(RarityStarSound, true);
        }
        co_await Seconds(0.2);
    }
    if (player) player->ResetRandomPitch();
}

void EvoSequenceController::StaggerRarityStarNoRoutine()
{
    PopulateStars(*mNewWrestler, false);
    for (int i = 0; i < mStarObjects.Count(); i++) Switch(mStarObjects[size_t(i)], i < mNewWrestler->Form->Rarity());
    if (const Ref<ZQXSoundPlayer> player = ZQXSoundPlayer::Instance()) player->PlayOneShot(RarityStarSound, true);
}

Routine EvoSequenceController::FadeStars()
{
    const List<Ref<RarityStarTileScript>> stars = mStarObjects;
    for (const Ref<RarityStarTileScript>& star : stars) {
        if (star) PlayTween(star->FadeOutTween);
        co_await Seconds(0.15);
    }
    while (!stars.empty() && stars.back() && stars.back()->FadeOutTween && stars.back()->FadeOutTween->AnyTweenPlaying())
        co_await NextFrame();
    for (const Ref<RarityStarTileScript>& star : stars)
        if (star) DestroySoon(&star->GetObject());
}
