#include "gacha/opening/GachaContainerTileScript.h"

#include "app/profile/inventory/CurrencyTileScript.h"
#include "app/profile/inventory/InventoryModalsScript.h"
#include "app/profile/inventory/InventoryPosterData.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltItemDisplayController_R39.h"
#include "items/belts/BeltRarityData.h"
#include "items/belts/BeltRuneDetailPopup_R39.h"
#include "items/belts/plates/RuneTileScript_R39.h"
#include "items/RewardEntry.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "items/tiles/TokenTileScript.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/ClassTierInfoController.h"
#include "superstars/tiles/PosterTileScript.h"
#include "superstars/tiles/SkinTileScript.h"
#include "ui/ProgressBar.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/text/ZQXText.h"
#include "ui/tweens/UITweenController.h"

static constexpr float kScale = 0.6f, kScaleInSummary = 1.2f, kScaleOfTopReward = 2;

DESCRIBE(GachaContainerTileScript)
{
    TEMPLATE("Prefabs/Loot/Container");
    OPTIONAL_FIELDS(raritySection, sharedSection, guaranteedTag, skinTileScript, rarityText, nameText, gainedText, shardProgressBar)
    OPTIONAL_FIELDS(GachaRarityHolder, classTierTemplate, classTierParent)
}

void GachaContainerTileScript::Populate(const Ptr<RewardEntry>& entry, PosterTileMode posterMode, bool isSummary)
{
    ResetContainer();
    if (const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance(); sprites && GachaRarityHolder)
        GachaRarityHolder->SetSprite(sprites->GetTierContainerIconSprite(*entry));
    PopulateGachaRevealTile(entry, /*showCurrencyAmount=*/bool(TileSpawnPoint), posterMode);
    Switch(NewObject, false);
    Switch(LockedGroup, TileMode == GachaContainerTileMode::PostMatch);
    TileSpawnPoint->GetObject().SetAsFirstSibling();

    if (isSummary) ShowSummary();
    else {
        TileSpawnPoint->SetLocalScale(Vector3(1, 1, 1) * kScale);
        Switch(raritySection, false);
    }
    TFUtils::FixBugOverflowOnLowHD(&GetObject());
}

void GachaContainerTileScript::ResetContainer()
{
    Empty(TileSpawnPoint);
    Switch(IconHolderObject, true);
}

void GachaContainerTileScript::PopulateGachaRevealTile(const Ptr<RewardEntry>& entry, bool showCurrencyAmount, PosterTileMode posterMode)
{
    Entry = entry;
    MakeItemTile(showCurrencyAmount, posterMode);
    if (const Ref<PosterTileScript> poster = ItemTile<PosterTileScript>()) {
        if (entry->IsShard()) {
            Switch(poster->shardAmountText, false);
            Write(poster->shardBannerText, "+" + Grouped(entry->Amount));
            Switch(poster->shardBanner, true);
            return;
        }
        const InventoryItem& item = *entry->ItemRewarded;
        poster->OnClickCallback = Bind(this, &GachaContainerTileScript::OnClickPoster);
        if (item.PosterUsage == PosterUsageType::TP && !item.Poster->IsTPPoster()) poster->SetActiveRarity(false);
    } else if (const Ref<BeltItemDisplayController_R39> belt = ItemTile<BeltItemDisplayController_R39>()) {
        belt->SetAmountText("x1");
    } else if (const Ref<RuneTileScript_R39> rune = ItemTile<RuneTileScript_R39>()) {
        rune->SetAmountText("x1");
    }
}

void GachaContainerTileScript::SetTileSpawnPointPosition() { TileSpawnPoint->SetLocalPosition({-6, 0, 0}); }

// ---- In summaries

void GachaContainerTileScript::ShowSummary()
{
    const bool isTopReward = Entry->gachaSummaryCategory == GachaSummaryCategory::TopReward;
    TileSpawnPoint->SetLocalScale(Vector3(1, 1, 1) * (isTopReward ? kScaleOfTopReward : kScaleInSummary));
    // Made small for other places; here they are as large as everything else.
    if (const Ref<BeltItemDisplayController_R39> belt = ItemTile<BeltItemDisplayController_R39>())
        belt->GetTransform().SetLocalScale({1, 1, 1});
    if (const Ref<RuneTileScript_R39> rune = ItemTile<RuneTileScript_R39>()) rune->GetTransform().SetLocalScale({1, 1, 1});

    Switch(skinTileScript, !Entry->ExtraRewardSkinID.empty());
    const Ref<SkinTileScript> skin = skinTileScript ? skinTileScript->GetComponent<SkinTileScript>() : nullptr;
    if (skin && !Entry->ExtraRewardSkinID.empty()) {
        skin->Populate(Entry->ExtraRewardSkinID);
        skin->SetActiveCurrencyBanner(Entry->ExtraRewardConvertAmount);
    }

    if (Entry->IsShard() || Entry->IsDuplicatePoster()) ShowShards();
    Switch(raritySection, true);
    const Ptr<BeltItem_R39>& belt = Entry->ItemRewarded->BeltData;
    RewardEntry shown = *Entry;
    if (const Ptr<BeltRarityData> ownRarity = belt ? belt->BeltRarityData() : nullptr) // has the same steps as that of the draw
        shown.gachaDisplayTier = GachaDisplayTier(int(ownRarity->beltRarity));
    Write(rarityText, shown.GetGachaDisplayerTierString());
    if (rarityText) rarityText->SetColor(shown.GetGachaDisplayerTierColor());
    const Ptr<WrestlerData> recruit = Entry->GetRecruit();
    Write(nameText, recruit ? recruit->Name() : ZQXLocalization::Get(Entry->GetItemName()));
    ShowClassTier();
    Switch(guaranteedTag, Entry->IsGuaranteedReward);
}

void GachaContainerTileScript::ShowShards()
{
    Switch(sharedSection, true);
    Switch(classTierParent, false);
    if (const Ref<PosterTileScript> poster = ItemTile<PosterTileScript>(); poster && poster->shardBannerText && gainedText) {
        Write(gainedText, poster->shardBannerText->GetText()); // beside the bar, not across the face
        Switch(poster->shardBanner, false);
    }
    if (!shardProgressBar) return;
    const int need = Entry->GetAmoutOfShardToFuseOrRecruit(), have = Entry->GetCurrentAmoutOfShard();
    const bool counts = Entry->CanFuseOrRecruitByShard() && need > 0;
    shardProgressBar->SetFillAmount(counts ? float(have) / float(need) : 1);
    shardProgressBar->SetText(counts ? Grouped(have) + "/" + Grouped(need) : Grouped(have));
}

void GachaContainerTileScript::ShowClassTier()
{
    const Ptr<WrestlerData> recruit = Entry->GetRecruit();
    if (!recruit || !recruit->SSGroup()) return;
    if (!classTierInfoController && !Entry->IsDuplicatePoster())
        classTierInfoController = ClassTierInfoController::Make(classTierTemplate, classTierParent);
    if (!classTierInfoController) return;
    classTierInfoController->SetClassTierDisplayInfo(recruit->SSGroup());
    classTierInfoController->FlipY();
}

// ---- Revealing

void GachaContainerTileScript::RevealContent(bool onGrid)
{
    PlayTween(RevealTween);
    const Ptr<AudioClip>& sound = TileMode == GachaContainerTileMode::PostMatch ? LootRevealSound : LootRevealSoundGacha;
    if (onGrid) PlayEffect(RevealOnGridVFX, sound, BattleConnectionManager_R50::IsInBattleScene());
    if (const Ref<CurrencyTileScript> currency = ItemTile<CurrencyTileScript>()) currency->ShowCurrencyText(true);
    if (const Ref<TokenTileScript> token = ItemTile<TokenTileScript>()) token->SetGrayoutImage(false);
    for (const Ref<SceneObject>& part : {NewObject, IconHolderObject}) Switch(part, false);
}

// ---- Taps

void GachaContainerTileScript::OnClickPoster(Ref<PosterTileScript> tile)
{
    const Ptr<PosterData>& poster = tile->Poster;
    if (tile->shardFrame && tile->shardFrame->IsActive()) {
        InventoryModalsScript::ShowShard(*poster, poster->TrainingPoint());
    } else if (poster->IsTPPoster()) {
        const auto owned = New<InventoryPosterData>();
        owned->poster = poster;
        owned->tp = poster->TrainingPoint();
        owned->amount = 1;
        InventoryModalsScript::ShowPoster(owned, {.noButtons = true});
    } else {
        const ScreenInfo details{{"poster", poster}, {"showCurrent", true}};
        UIManager::Instance()->QueuePush("frontEnd_poster_detail", New<ScreenInfo>(details));
    }
}

void GachaContainerTileScript::OnClickBeltRune(const Ptr<RewardEntry>& entry) { BeltRuneDetailPopup_R39::OpenBeltRuneDetailPopup(entry); }
