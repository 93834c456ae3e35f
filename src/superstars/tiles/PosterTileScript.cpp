#include "superstars/tiles/PosterTileScript.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/inventory/InventoryModalsScript.h"
#include "app/profile/inventory/InventoryPosterData.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/audio/AudioSource.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "gacha/opening/GachaContainerTileScript.h"
#include "gacha/results/GachaResultController.h"
#include "items/RewardEntry.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/model/ShardDataManager.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/posters/PosterManagementController.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/ClassTierInfoController.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/effects/FX_RandomControl.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(PosterTileScript)
{
    TEMPLATE("Prefabs/UI_All_Poster_Tile");
    FIELDS(ShowTween, HideTween, SashRevealTween, GlintFXTween, BurnTween, FlipTween, shardDuplicateTween, SashRevealTweenForShard)
    FIELDS(PosterIcon, BackgroundFrame, BurnEdgeImage, RarityStars, RarityParent, newRarityStar, txtNewRarityStar)
    FIELDS(SelectedGroup, CantRecruitGroup, ShatterOverlay, mFuseBanner, mTPBanner, shardFrame, shardBanner)
    FIELDS(mTPText, mTPPosterText, shardAmountText, shardBannerText, classTierTemplate, classTierParent)
    OPTIONAL_FIELDS(TileMode, ScaleInGrid, ScaleWhenZoomed, PosterSelectSound, PosterUnselectSound, BurnFXTemplate)
    BUTTONS(OnClickPoster)
}

// ---- Filling

// A list fills its tiles again before the last picture has come.
void PosterTileScript::ShowPicture(const std::string& path, PictureCallback loaded)
{
    ZQXResourceManager::StopLoadResourceCoroutine(m_pictureLoad);
    m_pictureLoad = ZQXResourceManager::LoadOnDemandLooseTextureToImage(path, PosterIcon, std::move(loaded));
}

void PosterTileScript::Populate(const Ptr<PosterData>& poster, int, PictureCallback pictureLoaded)
{
    Poster = poster;
    ShowPicture(poster->PosterTexture(), std::move(pictureLoaded));
    Switch(shardFrame, false);
    Switch(shardAmountText, false);

    const Ptr<WrestlerData> recruit = poster->WrestlerToRecruit();
    mRecruitable = bool(recruit);
    WrestlerTileScript::SetPosterStars(*poster, poster->Rarity(), RarityStars, newRarityStar, txtNewRarityStar);
    Switch(RarityParent, !newRarityStar || !newRarityStar->GetObject().IsActiveItself());

    if (recruit && !classTierInfo) {
        classTierInfo = ClassTierInfoController::Make(classTierTemplate, classTierParent);
        SetActiveClassTier(false);
    }
    if (recruit && classTierInfo) classTierInfo->SetClassTierDisplayInfo(recruit->SSGroup());

    SetTechPoint(poster->TrainingPoint());
    SetTPPosterPoint(poster->TrainingPoint());
    SetActiveTPPosterValue(!recruit);
    if (BurnEdgeImage) BurnEdgeImage->SetColor(poster->GetPosterColorForText());
    RefreshOverlay();
}

void PosterTileScript::Populate(const Ptr<RewardEntry>& reward, PictureCallback pictureLoaded)
{
    mReward = reward;
    const InventoryItem& item = *reward->ItemRewarded;
    Populate(item.Poster, reward->Amount, std::move(pictureLoaded));
    UpdatePosterBanner(item.PosterUsage, item.Poster);
    OnClickCallback = Bind(this, &PosterTileScript::OnClickPosterDefault);
}

void PosterTileScript::UpdatePosterBanner(PosterUsageType usage, const Ptr<PosterData>& poster)
{
    for (const Ref<SceneObject>& banner : {mFuseBanner, mTPBanner, shardBanner}) Switch(banner, false);
    if (TileMode != PosterTileMode::PosterReveal) return;

    Switch(mFuseBanner, usage == PosterUsageType::Fuse);
    if (usage != PosterUsageType::TP) return;
    if (poster->IsTPPoster()) {
        if (!mTPBanner) return;
        Switch(mTPBanner->GetParent(), true); // shards on this tile have hidden it
        Switch(mTPBanner, true);
        mTPBanner->GetTransform().SetLocalPosition({10, 82, 0});
    } else { // a second one of a superstar turns into its shards
        Switch(shardFrame, true);
        Switch(shardBanner, true);
        Write(shardBannerText, "+" + Grouped((mReward ? mReward->ItemRewarded->Poster : poster)->TrainingPoint()));
    }
}

void PosterTileScript::PopulateShard(const Ptr<RewardEntry>& reward, bool useBanner, PictureCallback pictureLoaded)
{
    mReward = reward;
    Poster = nullptr;
    if (mTPBanner) Switch(mTPBanner->GetParent(), false);
    Switch(mFuseBanner, false);
    ShowPicture(reward->ItemRewarded->Shard->PosterTexture, std::move(pictureLoaded));
    SetActiveRarity(false);
    SetActiveTPPosterValue(false);
    Switch(shardFrame, true);

    const std::string amount = "x" + ZQXLocalization::GetFormattedNumber(reward->Amount);
    if (!useBanner) return SetShardAmountText(amount);
    Write(shardBannerText, amount);
    Switch(shardBanner, true);
}

// ---- Parts

void PosterTileScript::SetShardAmountText(const std::string& text)
{
    Write(shardAmountText, text);
    Switch(shardAmountText, true);
}

void PosterTileScript::SetTechPoint(int points) { Write(mTPText, "+" + Grouped(points)); }
void PosterTileScript::SetTPPosterPoint(int points) { Write(mTPPosterText, Grouped(points)); }
void PosterTileScript::SetActiveClassTier(bool active) { Switch(classTierInfo, active); }
void PosterTileScript::SetActiveTPPosterValue(bool active) { Switch(mTPPosterText, active); }
void PosterTileScript::SetActiveTPBanner(bool active) { Switch(mTPBanner, active); }
void PosterTileScript::ShowShatterOverlay(bool shown) { Switch(ShatterOverlay, shown); }
void PosterTileScript::ShowBackgroundFrame() { Switch(BackgroundFrame, true); }

// A poster has either the row or the numbered star.
void PosterTileScript::SetActiveRarity(bool active)
{
    const bool isNumbered = newRarityStar && Poster && Poster->Rarity() > WrestlerTileScript::kLongestStarRow;
    Switch(RarityParent, active && !isNumbered);
    Switch(newRarityStar, active && isNumbered);
}

void PosterTileScript::SetSelectStatus(bool isSelected)
{
    selected = isSelected;
    Switch(SelectedGroup, selected);
}

void PosterTileScript::RefreshOverlay()
{
    if (!Poster) return;
    if (TileMode != PosterTileMode::MoveUpgrade) Switch(CantRecruitGroup, false);
    if (GetComponentAbove<GachaResultController>()) return;
    if (const Ref<FX_RandomControl> glimmer = GetComponentBelow<FX_RandomControl>()) glimmer->ForceDisableGlimmer = true;
}

void PosterTileScript::RefreshOverlaysBeside(const Component& tile)
{
    const Ref<SceneObject> parent = tile.GetObject().GetParent();
    if (!parent) return;
    for (const Ref<PosterTileScript>& poster : parent->GetComponentsBelow<PosterTileScript>()) poster->RefreshOverlay();
}

// ---- Taps

void PosterTileScript::OnClickPoster()
{
    if (isOpeningShardAnimation) return;
    if (mReward && mReward->IsShard()) return OnClickShard();

    switch (TileMode) {
    case PosterTileMode::MoveUpgrade: ToggleSelection(); break;
    case PosterTileMode::RecruitFromGachaList: RecruitFromGachaList(); break;
    case PosterTileMode::Recruit:
    case PosterTileMode::PostMatch:
    case PosterTileMode::PosterReveal: OnClickCallback(this); break;
    case PosterTileMode::DisplayOnly:
    case PosterTileMode::Swap: break;
    }
    RefreshOverlayAll();
    PlaySound(PosterUnselectSound);
}

void PosterTileScript::ToggleSelection()
{
    SetSelectStatus(!selected);
    OnClickCallback(this);
    if (selected) PlayTween(ShowTween);
    const Ptr<AudioClip>& sound = selected ? PosterSelectSound : PosterUnselectSound;
    if (const Ref<AudioSource> source = GetComponent<AudioSource>(); source && sound) source->PlayOneShot(sound);
}

void PosterTileScript::RecruitFromGachaList()
{
    if (const Ref<GachaContainerTileScript> container = GetComponentAbove<GachaContainerTileScript>()) {
        if (container->IsSold || container->IsRecruited) return;
        GachaResultController::SelectedTile = container;
    }
    OnClickCallback(this);
}

void PosterTileScript::OnClickShard() { ShardDataManager::OnClickShard(*mReward); }

void PosterTileScript::OnClickPosterDefault(Ref<PosterTileScript> tile)
{
    if (!tile || !tile->mReward) return;
    const Ptr<PosterData>& poster = tile->mReward->ItemRewarded->Poster;
    if (poster->WrestlerToRecruit()) return PosterManagementController::ShowPosterDetailsPopup(poster);

    const Ptr<InventoryPosterData> shown = New<InventoryPosterData>();
    shown->poster = poster;
    shown->tp = poster->TrainingPoint();
    InventoryModalsScript::ShowPoster(shown, {.noButtons = true});
}

// ---- Evolving

void PosterTileScript::BurnPoster()
{
    if (!BurnFXTemplate) return;
    Transform& fire = Instantiate(BurnFXTemplate, &BurnEdgeImage->GetObject())->GetTransform();
    const Vector3 place = fire.GetLocalPosition();
    fire.SetLocalPosition({place.x, -100, place.z});
    PlayTween(BurnTween);
}

void PosterTileScript::ForceEndBurnPoster()
{
    if (!BurnTween || !BurnTween->AnyTweenPlaying()) return;
    BurnTween->ForceEnd();
    if (!BurnFXTemplate) return;
    for (const Ref<SceneObject>& fire : FindNamesBelow(BurnEdgeImage->GetObject(), BurnFXTemplate->GetName())) DestroySoon(fire);
}

void PosterTileScript::ReUpdatePosterStar(const WrestlerItem& wrestler)
{
    const Ptr<Sprite> hollow = SharedSpritesHolder::Instance()->GetBlankRarityStarSprite(wrestler.Form->Tier());
    for (int i = std::max(wrestler.StartedRarity, 0); i < RarityStars.Count(); ++i)
        if (const Ref<SceneObject>& star = RarityStars[size_t(i)]; star && star->IsActive()) star->GetComponent<Image>()->SetSprite(hollow);
}

void PosterTileScript::SetHollowFor6Star()
{
    const Ptr<WrestlerData> recruit = Poster ? Poster->WrestlerToRecruit() : nullptr;
    if (newRarityStar && recruit) newRarityStar->SetSprite(SharedSpritesHolder::Instance()->GetNewBlankRarityStarSprite(recruit->Tier()));
}

Ref<SceneObject> PosterTileScript::GetNewStar_R56() const { return newRarityStar ? &newRarityStar->GetObject() : nullptr; }
