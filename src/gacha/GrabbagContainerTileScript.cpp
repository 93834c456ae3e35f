#include "gacha/GrabbagContainerTileScript.h"

#include "app/assets/ZQXSoundPlayer.h"
#include "app/profile/inventory/InventoryModalsScript.h"
#include "app/profile/LKResourceData.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "core/EngineExtensions.h"
#include "core/ZQXLocalization.h"
#include "engine/audio/AudioClip.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "gacha/boxes/SBGPullRoomController.h"
#include "items/RewardEntry.h"
#include "items/tiles/ItemManager.h"
#include "items/tiles/TokenTileScript.h"
#include "superstars/rows/PosterData.h"
#include "superstars/tiles/SkinTileScript.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/text/ZQXText.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(GrabbagContainerTileScript)
{
    TEMPLATE("Prefabs/Bags/SummaryTile");
    FIELDS(lblAmount, lblAmountWithTP, lblAmountWithSpindle, lblAmountWithShard)
    FIELDS(objAmount, objAmountWithTP, objAmountWithSpindle, objAmountWithShard)
}

static void ShowAmount(const Ref<SceneObject>& holder, const Ref<ZQXText>& label, const std::string& text)
{
    Switch(holder, true);
    Write(label, text);
}

void GrabbagContainerTileScript::Populate(const Ptr<RewardEntry>& entry, PosterTileMode posterMode)
{
    Entry = entry;
    Empty(TileSpawnPoint);
    PopulateGachaRevealTile(posterMode);
    TileSpawnPoint->GetObject().SetAsFirstSibling();
}

// The items' own amounts are hidden, so that all of the summary look alike.
void GrabbagContainerTileScript::PopulateGachaRevealTile(PosterTileMode posterMode)
{
    for (const Ref<SceneObject>& holder : {objAmount, objAmountWithTP, objAmountWithSpindle, objAmountWithShard}) Switch(holder, false);
    SceneObject& parent = TileSpawnPoint->GetObject();
    mTileObj = ItemManager::Instance()->PopulateItemPanel(&parent, Entry, {.posterMode = posterMode, .explainsBeltsAndRunes = true});
    if (!mTileObj) return;
    EngineExtensions::ChangeLayer(*mTileObj, parent.GetLayer());

    if (const Ref<PosterTileScript> poster = ItemTile<PosterTileScript>()) return ShowPosterAmount(*poster);
    if (const Ref<SkinTileScript> skin = ItemTile<SkinTileScript>()) {
        if (!Entry->ConvertedToItem) return;
        skin->ShowCurrencyBanner();
        Switch(skin->skinCurrencyAmount, false);
        const bool isOfSocialBox = bool(UIManager::Instance()->GetScreen<SBGPullRoomController>()); // which has added them up
        return ShowAmount(objAmountWithSpindle, lblAmountWithSpindle, Grouped((isOfSocialBox ? Entry : Entry->ConvertedToItem)->Amount));
    }
    if (const Ref<TokenTileScript> token = ItemTile<TokenTileScript>()) {
        token->OnClickCallback = Bind(this, &GrabbagContainerTileScript::OnClickToken);
        token->SetActiveAmountValue(false);
    }
    if (const Ref<CurrencyTileScript> currency = ItemTile<CurrencyTileScript>()) currency->ShowCurrencyText(false);
    ShowAmount(objAmount, lblAmount, "x" + ZQXLocalization::GetFormattedNumber(Entry->Amount));
}

void GrabbagContainerTileScript::ShowPosterAmount(PosterTileScript& tile)
{
    const std::string amount = Grouped(Entry->Amount);
    if (Entry->IsShard()) {
        Switch(tile.shardAmountText, false);
        return ShowAmount(objAmountWithShard, lblAmountWithShard, amount);
    }
    tile.OnClickCallback = Bind(this, &GrabbagContainerTileScript::OnClickPoster);
    tile.SetActiveTPBanner(false);
    tile.SetActiveTPPosterValue(false);
    if (Entry->ItemRewarded->PosterUsage != PosterUsageType::TP) return ShowAmount(objAmount, lblAmount, "x" + amount);
    tile.SetActiveRarity(false);
    if (Entry->ItemRewarded->Poster->IsTPPoster()) return ShowAmount(objAmountWithTP, lblAmountWithTP, amount);
    Switch(tile.shardBanner, false);
    ShowAmount(objAmountWithShard, lblAmountWithShard, amount);
}

void GrabbagContainerTileScript::SetTileSpawnPointPosition() { TileSpawnPoint->SetLocalPosition({-6, 0, 0}); }

void GrabbagContainerTileScript::RevealContent(bool onGrid)
{
    PlayTween(RevealTween);
    const Ptr<AudioClip>& sound = TileMode == GachaContainerTileMode::PostMatch ? LootRevealSound : LootRevealSoundGacha;
    if (onGrid) PlayEffect(RevealOnGridVFX, sound, BattleConnectionManager_R50::IsInBattleScene());
    if (const Ref<TokenTileScript> token = ItemTile<TokenTileScript>()) token->SetGrayoutImage(false);
}

void GrabbagContainerTileScript::OnClickPoster(Ref<PosterTileScript> tile)
{
    const InventoryItem& item = *Entry->ItemRewarded;
    if (item.PosterUsage != PosterUsageType::TP) {
        const ScreenInfo details{{"poster", item.Poster}, {"showCurrent", true}};
        UIManager::Instance()->QueuePush(
            "frontEnd_poster_detail", New<ScreenInfo>(details), /*showOnTop=*/true); // also above the room of a social box
    } else if (item.Poster->IsTPPoster()) {
        InventoryModalsScript::ShowGeneric(
            {.picture = tile->PosterIcon->GetSprite(), .title = item.GetItemName(), .description = item.GetItemDescription()});
    } else {
        InventoryModalsScript::ShowShard(*item.Poster, Entry->Amount);
    }
}
