#include "app/profile/inventory/PrizeButtonTileScript.h"

#include "app/profile/inventory/InventoryModalsScript.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Text.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "gacha/GrabBag.h"
#include "gacha/GrabBagData.h"
#include "gacha/GrabBagInfo.h"
#include "gacha/GrabBagMode.h"
#include "items/belts/BeltItemDisplayController_R39.h"
#include "items/belts/BeltRuneFace.h"
#include "items/belts/plates/RuneTileScript_R39.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"
#include "superstars/model/ShardDataManager.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/PosterData.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "tutorial/TutorialController.h"
#include "ui/FitPicture.h"
#include "ui/PlaySound.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/text/Percent.h"
#include "ui/text/ZQXText.h"

DESCRIBE(PrizeButtonTileScript)
{
    TEMPLATE("Prefabs/frontEnd_prize_button_tile");
    FIELDS(prizeAmountText, tpAmountText, prizeImage, healthImage, RarityStarGroup, RarityStars, shardFrame, mFuseUpBanner)
    FIELDS(baseContainer, r39Container, runeTilePrefab, beltTilePrefab, newRarityStar, txtNewRarityStar)
    OPTIONAL_FIELDS(numberShadow, clickSound)
    BUTTONS(OnClickItem, OnClickHealthImage)
}

bool PrizeButtonTileScript::IsRune(const InventoryItem& item) { return item.RuneData || item.BuffRuneGenerator || item.SkillRuneGenerator; }
bool PrizeButtonTileScript::IsBelt(const InventoryItem& item) { return item.BeltData || item.BeltGenerator; }

// ---- Filling

void PrizeButtonTileScript::Reset()
{
    // As the template has them: a reward before may have changed both.
    if (prizeAmountText && !m_amountColor) m_amountColor = prizeAmountText->GetColor();
    if (prizeImage && !m_frame) m_frame = prizeImage->GetRectTransform().GetSize();
    Switch(RarityStarGroup, false);
    Switch(newRarityStar, false);
    Switch(mFuseUpBanner, false);
    Switch(shardFrame, false);
    Switch(tpAmountText, false);
    Switch(healthImage, false);
    Switch(prizeImage, true);
}

void PrizeButtonTileScript::SetAmount(const std::string& text, const Look& look, bool wantsShadow)
{
    if (prizeAmountText) {
        prizeAmountText->SetText(text);
        prizeAmountText->SetColor(look.isWarScoreBuff ? Color{1, 1, 0, 1} : *m_amountColor);
        if (look.isSpacey) prizeAmountText->GetTransform().SetLocalPosition({0, -70, 0});
    }
    if (look.isSpacey) Switch(numberShadow, wantsShadow && look.showsShadow);
}

void PrizeButtonTileScript::Populate(
    const Ptr<Sprite>& picture, const std::string& text, Callback<Ref<SceneObject>> click, const Look& look)
{
    Reset();
    if (baseContainer) {
        baseContainer->SetActive(true);
        Switch(r39Container, false);
    }
    rewardEntry = nullptr;
    onClick = std::move(click);
    if (prizeImage) {
        prizeImage->SetSprite(picture);
        FitPicture(*prizeImage, *m_frame);
    }
    SetAmount(text, look, !text.empty());
}

void PrizeButtonTileScript::Populate(const Ptr<RewardEntry>& reward, const Look& look)
{
    Reset();
    isInvasionReward = look.isInvasion;
    rewardEntry = reward;
    if (prizeImage) {
        const auto fit = [frame = *m_frame](PrizeButtonTileScript& self, const Ptr<Texture>&) { self.FitPrizeImage(frame.x, frame.y); };
        reward->LoadItemTextureToImage(prizeImage, Bind(this, fit), look.disablesFadeIn);
    }
    const Ptr<InventoryItem>& item = reward->ItemRewarded;
    const bool isPercent = item && item->Currency && item->Currency->ID == "FF_LootBox_Health";
    if (item && item->Poster && !item->Poster->IsTPPoster()) {
        Switch(RarityStarGroup, true);
        WrestlerTileScript::SetPosterStars(*item->Poster, item->Poster->GetPosterRarity(), RarityStars, newRarityStar, txtNewRarityStar);
        Switch(mFuseUpBanner, look.checksFuseUp && item->PosterUsage == PosterUsageType::Fuse);
    } else if (item && item->Poster && tpAmountText) {
        Switch(tpAmountText, true);
        tpAmountText->SetText(Grouped(item->Poster->TrainingPoint()));
    }
    Switch(shardFrame, reward->IsShard());

    std::string amount;
    if (isPercent) amount = std::to_string(reward->Amount) + PercentSign();
    else if (reward->Amount >= 1) amount = (look.isMentorBonus ? "+" : "x") + ZQXLocalization::GetFormattedNumber(reward->Amount);
    SetAmount(amount, look, /*wantsShadow=*/reward->Amount > 1);
    PopulateRuneBeltReward(reward);
}

void PrizeButtonTileScript::PopulateRuneBeltReward(const Ptr<RewardEntry>& reward)
{
    BeltRuneFace{baseContainer, r39Container, runeTilePrefab, beltTilePrefab, runeTile, beltTile}.Show(reward);
}

void PrizeButtonTileScript::PopulateHealthLootBox(int percent, bool isSpacey)
{
    Reset();
    rewardEntry = nullptr; // or a tap would explain the reward that the tile showed before
    onClick = nullptr;
    Switch(prizeImage, false);
    Switch(healthImage, true);
    SetAmount(std::to_string(percent) + PercentSign(), {.isSpacey = isSpacey}, false);
}

void PrizeButtonTileScript::FitPrizeImage(float frameWidth, float frameHeight)
{
    if (prizeImage) FitPicture(*prizeImage, {frameWidth, frameHeight});
}

// ---- Taps

void PrizeButtonTileScript::OnClickItem()
{
    if (TutorialController::Instance() && !TutorialController::IsFTUEComplete()) return;
    if (!rewardEntry) {
        if (onClick) onClick(&GetObject());
        return;
    }
    PlaySound(clickSound);
    if (!rewardEntry->ItemRewarded) return;
    const InventoryItem& item = *rewardEntry->ItemRewarded;
    const InventoryModalsScript::Extras noButtons{.noButtons = true};
    if (item.Currency) OnClickCurrency(*item.Currency);
    else if (item.Poster) OnClickPoster(item);
    else if (item.Token) InventoryModalsScript::ShowToken(item.Token, item.Balance, noButtons);
    else if (item.Skin) InventoryModalsScript::ShowReward(rewardEntry, noButtons);
    else if (item.Shard) ShardDataManager::OnClickShard(*rewardEntry);
}

void PrizeButtonTileScript::OnClickCurrency(const CurrencyData& currency)
{
    if (currency.CurrencyCategory == CurrencyCategoryEnum::BagToken && isInvasionReward) {
        if (const Ptr<GrabBagData> row = GrabBagDataManager::Instance().GetGrabBagDataByCurrency(currency.ID)) {
            const Ptr<GrabBagInfo> bag = GrabBagInfo::OfUnclaimed(New<GrabBag>(row, true));
            UIManager::Instance()->QueuePush(
                "frontEnd_grabBag", New<ScreenInfo>(ScreenInfo{{"grabbag", bag}, {"grabbag_mode", GrabBagMode::InfoView}}));
            return;
        }
    }
    // What a health pack heals by itself; the player's own boosts are no matter of a prize.
    const std::string description =
        ReplaceAll(ZQXLocalization::Get(currency.Description), "<heal_value>", std::to_string(MiscParams::Instance().HealthPackHealAmount));
    InventoryModalsScript::ShowGeneric({.picture = prizeImage ? prizeImage->GetSprite() : nullptr,
        .title = currency.CurrencyNameUnlocalized(),
        .description = description});
}

void PrizeButtonTileScript::OnClickPoster(const InventoryItem& item)
{
    auto entry = New<InventoryPosterData>();
    entry->poster = item.Poster;
    entry->wrestler = PlayerInfoScript::Resources().GetWrestlerFromFormId(item.Poster->WrestlerID());
    entry->posterUsageType = item.PosterUsage;
    if (entry->wrestler) InventoryModalsScript::ShowPoster(entry, {.noButtons = true});
    else InventoryModalsScript::ShowPosterOverrideDescription(entry, "!!OFFERS_MOVEUPGRADE_100_TAGLINE", {.noButtons = true});
}

void PrizeButtonTileScript::OnClickHealthImage()
{
    InventoryModalsScript::ShowGeneric(
        {.picture = healthImage->GetSprite(), .title = "!!R49_BONUS_HEALTH", .description = "!!R49_BONUS_HEALTH_DESCRIPTION"});
}
