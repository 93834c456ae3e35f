#include "items/tiles/RewardTileScript.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/inventory/InventoryModalsScript.h"
#include "app/profile/inventory/InventoryPosterData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/DelayedCalls.h"
#include "engine/core/Format.h"
#include "engine/render/Material.h"
#include "engine/render/Sprite.h"
#include "engine/system/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/MeshEffect.h"
#include "engine/ui/RectTransform.h"
#include "items/AsReceived.h"
#include "items/belts/BeltItemDisplayController_R39.h"
#include "items/belts/BeltRuneDetailPopup_R39.h"
#include "items/belts/BeltRuneFace.h"
#include "items/belts/plates/RuneTileScript_R39.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"
#include "store/screen/HomeOffersPopupController.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/TokenData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/rows/XPTableData.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/PlaySound.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/text/ZQXText.h"
#include "ui/tweens/UITweenController.h"
#include "ui/UIButtonScale.h"

DESCRIBE(RewardTileScript)
{
    FIELDS(IconParent, Icon, Amount, TPAmount)
    FIELDS(RarityStars, RarityParent, SelectButton, ButtonScale)
    FIELDS(shardFrame, rootScale, baseContainer, r39Container, runeTilePrefab, beltTilePrefab)
    FIELDS(remainRewardTxt, newRarityStar, txtNewRarityStar, vPoster)
    OPTIONAL_FIELDS(ShowCurrencyTween, ShowRankTween, TileMode, Name, Rank, AmountDelta, RankObject, RewardTileForPVPTile, CurrencyFillBar,
        MilestoneTexts, MilestoneTicks, MilestoneAnchors, MilestoneLootBoxIcons, LootGemSprite, matGreyWhite, newVFX, mAnimAmount, VFXBoost,
        normalRewardSection, specialSlotSection, rewardTextGO, BGRewardAmount, buttonPressAudio, NotUsePosterDetail)
    BUTTONS(OnClickButton, OnClickSpecialSlot)
    OPERATIONS(StartVFX)
}

void RewardTileScript::OnCreated() { _canvasGroup = GetComponentBelow<CanvasGroup>(Inactive::Include); }

// ---- Filling

void RewardTileScript::Populate(const Ptr<RewardEntry>& reward, const Look& look)
{
    if (!reward) return;
    const Ptr<RewardEntry> entry = AsReceived(reward);
    forceHideAmount = look.hidesAmount;
    if (rootScale) rootScale->SetLocalScale({look.rootScale, look.rootScale, look.rootScale});
    if (look.posterSize != Vector2()) vPoster = look.posterSize;
    RewardAdded = 0;
    SetButtonInteractive(false);
    mAnimAmount = look.animatesAmount;
    Reward = entry;
    Switch(RarityParent, false);
    Switch(newRarityStar, false);
    for (const Ref<SceneObject>& star : RarityStars) Switch(star, false);
    ResetShardFrame();
    const Ptr<InventoryItem>& item = entry->ItemRewarded;
    if (Icon && Icon->GetObject().GetParent()) Icon->GetObject().GetParent()->SetActive(item != nullptr);
    if (!item) return;

    ShowPicture();
    SetButtonInteractive(true);
    if (item->Poster) {
        SetPosterIconSize();
        SetRarityStars(*item->Poster);
    } else if (entry->IsShard()) {
        SetPosterIconSize();
        Switch(shardFrame, true);
    } else if (look.resizesOtherRewards) {
        SetOtherRewardIconSize();
    }
    ShowAmount(look);
    ActiveVFXR52(look.isStreakBoost);
    UpdateFillBar();
    PopulateRuneBeltGen(entry);
    if (SelectButton && SelectButton->IsInteractable()) OnTap = Bind(this, &RewardTileScript::OnClickDefault);
}

void RewardTileScript::ShowPicture()
{
    if (!Icon) return;
    const InventoryItem& item = *Reward->ItemRewarded;
    const bool keepsPicture = TileMode == RewardTileMode::ContextualUpsell && (item.Token || item.Badge || item.Currency || item.Poster);
    if (!keepsPicture || !Icon->GetSprite()) item.LoadItemTextureToImage(Icon);
}

void RewardTileScript::ShowAmount(const Look& look)
{
    const InventoryItem& item = *Reward->ItemRewarded;
    CurrentRewardAmount = std::max(Reward->Amount, 0);
    if (Amount) {
        Amount->SetText(Reward->Amount > 1 ? Grouped(Reward->Amount) : "");
        if (TileMode == RewardTileMode::PrepDisplay) Switch(Amount, Reward->Amount > 1);
    }
    const bool showsPoints = !forceHideAmount && item.Poster && (item.Poster->IsTPPoster() || look.showsTPOfSuperstars);
    Write(TPAmount, showsPoints ? Grouped(std::max(item.Poster->TrainingPoint(), 0)) : "");
}

void RewardTileScript::SetRarityStars(const PosterData& poster)
{
    if (!poster.WrestlerToRecruit()) return;
    Switch(RarityParent, true);
    WrestlerTileScript::SetPosterStars(poster, poster.Rarity(), RarityStars, newRarityStar, txtNewRarityStar);
}

void RewardTileScript::PopulateRuneBeltGen(const Ptr<RewardEntry>& entry)
{
    BeltRuneFace{baseContainer, r39Container, runeTilePrefab, beltTilePrefab, _runeTile, _beltTile, 0.75f}.Show(entry);
    if (r39Container && r39Container->IsActive() && entry->Amount == 1) Write(Amount, ""); // a belt or a plate covers it
}

void RewardTileScript::PopulateSpecialSlot(const List<Ptr<RewardEntry>>& rewards, int remaining)
{
    listRewardTooltip = rewards;
    Switch(normalRewardSection, false);
    Write(remainRewardTxt, "+" + Grouped(remaining));
    Switch(specialSlotSection, true);
}

// ---- Amounts

void RewardTileScript::UpdateFillBar()
{
    if (!Reward || !Reward->ItemRewarded) return;
    if (TileMode == RewardTileMode::LootGemCounter) {
        Write(Amount, Format("{0} / {1}", Grouped(RewardAdded), Grouped(MaxLootGemCount)));
        return;
    }
    if (TileMode != RewardTileMode::Currency) {
        Write(Amount, Grouped(Reward->Amount));
        return;
    }
    if (Reward->ItemRewarded->Currency && Reward->ItemRewarded->Currency->ID == "PlayerRankXP") {
        ShowRankXp();
        return;
    }
    Write(Amount, "x" + ZQXLocalization::GetFormattedNumber(int(CurrentRewardAmount)));
    if (UIManager::HasInstance() && UIManager::Instance()->TryGetScreen<HomeOffersPopupController>()) {
        if (Reward->IsSSPoster()) Switch(BGRewardAmount, false);
    } else if (Amount) {
        Amount->SetColor({1, 1, 1, 1});
    }
}

void RewardTileScript::ShowRankXp()
{
    const Ptr<XPLevelData> level = mLevelData ? mLevelData : PlayerInfoScript::Player().RankXpLevelData();
    if (!level) return;
    Write(Rank, Grouped(level->mCurrentLevel));
    const int64_t earned = level->mXPEarnedWithinCurrentLevel;
    const std::string progress = Format("{0} / {1}", earned, level->mIsAtMaxLevel ? earned : earned + level->mRemainingXPToLevelUp);
    Write(Amount, AmountDelta ? progress : Format("{0} (+ {1})", progress, Grouped(RewardAdded)));
    Write(AmountDelta, "+" + Grouped(RewardAdded));
    if (CurrencyFillBar) CurrencyFillBar->SetFillAmount(level->mPercentThroughCurrentLevel);
}

void RewardTileScript::OnFrame()
{
    constexpr float kRefreshSeconds = 1;
    timeCounter += Clock::GameDelta();
    if (timeCounter <= kRefreshSeconds) return;
    timeCounter = 0;
    if (mAnimAmount) UpdateFillBar();
    if (!_canvasGroup) return;
    _canvasGroup->SetInteractable(_canvasGroup->GetAlpha() == 1);
    _canvasGroup->SetCatchesTouches(_canvasGroup->GetAlpha() == 1);
}

void RewardTileScript::SetAmountText(const std::string& text, bool isStreak)
{
    Write(Amount, isStreak ? "<color=@mint>" + text + "</color>" : text);
}

void RewardTileScript::SetMilestoneTicks(int req1, int req2, int req3)
{
    if (MaxLootGemCount < 1 || MilestoneTexts.Count() < 3 || MilestoneTicks.Count() < 3 || MilestoneAnchors.Count() < 2) return;
    const int required[] = {req1, req2, req3};
    for (size_t i = 0; i < 3; ++i) {
        MilestoneTexts[i]->SetText(Grouped(required[i]));
        const float way = std::clamp(float(required[i]) / float(MaxLootGemCount), 0.0f, 1.0f);
        const float eased = way * way * (3 - 2 * way);
        Vector3 place = MilestoneTicks[i]->GetLocalPosition();
        place.x = Lerp(MilestoneAnchors[1]->GetLocalPosition().x, MilestoneAnchors[0]->GetLocalPosition().x, eased);
        MilestoneTicks[i]->SetLocalPosition(place);
    }
}

// ---- Looks

void RewardTileScript::SetButtonInteractive(bool interactive)
{
    if (SelectButton) SelectButton->SetInteractable(interactive);
    if (ButtonScale) ButtonScale->SetComponentEnabled(interactive);
}

void RewardTileScript::ActiveVFXR52(bool active)
{
    for (const Ref<SceneObject>& effect : VFXBoost) Switch(effect, active);
}

void RewardTileScript::SetIconSize(Vector2 size)
{
    if (Icon) Icon->GetRectTransform().SetSize(size);
    if (IconParent) IconParent->SetSize(size);
}

void RewardTileScript::ResetShardFrame() { Switch(shardFrame, false); }
void RewardTileScript::SetTileGrey()
{
    if (matGreyWhite) return Icon->SetMaterial(matGreyWhite);
    if (!Icon->GetComponent<GreyOut>()) Icon->GetObject().AddComponent<GreyOut>();
}
void RewardTileScript::OverrideFontSize(int size) { Amount->SetFontSize(size); }
void RewardTileScript::UpdateNewVFX() { Invoke(this, "StartVFX", 2); }
void RewardTileScript::StartVFX() { Switch(newVFX, true); }

void RewardTileScript::UpdateNewScalePoster()
{
    if (Reward && Reward->IsSSPoster()) Icon->GetTransform().SetLocalScale({1.8f, 1.8f, 1.8f});
}

void RewardTileScript::ShowRewardText()
{
    Switch(rewardTextGO, true);
    if (rootScale) rootScale->SetLocalPosition(rootScale->GetLocalPosition() + Vector3(0, 6.5f));
}

// ---- Taps

std::string_view RewardTileScript::GrabBagOfCurrency(std::string_view currencyID)
{
    if (currencyID == "DailyGachaToken") return "VictoryBagSmallR21Token";
    if (currencyID == "VictoryGachaToken") return "VictoryBagMediumR21Token";
    return {};
}

void RewardTileScript::OnClickButton()
{
    if (buttonPressAudio) PlaySound(buttonPressAudio->clip);
    if (OnTap) OnTap(Reward);
}

void RewardTileScript::OnClickSpecialSlot()
{
    if (const Ref<UIToolTipController> tooltip = UIToolTipController::Instance()) tooltip->Show(&GetObject(), {}, listRewardTooltip);
}

void RewardTileScript::OnClickDefault(const Ptr<RewardEntry>& entry)
{
    if (!entry || !entry->ItemRewarded) return;
    using Modal = InventoryModalsScript;
    const InventoryItem& item = *entry->ItemRewarded;
    const Modal::Extras noButtons{.noButtons = true};
    if (item.Currency) {
        const std::string_view bag = GrabBagOfCurrency(item.Currency->ID);
        if (!bag.empty()) Modal::ShowDetailGrabBagPreview(bag);
        else Modal::ShowLoot(item.Currency, entry->Amount, noButtons);
        return;
    }
    if (!item.Poster) {
        if (item.Token) Modal::ShowToken(item.Token, entry->Amount, noButtons);
        else if (item.Shard) Modal::ShowShard(item.Shard, entry->Amount, noButtons);
        else if (item.Skin) Modal::ShowReward(entry, noButtons);
        else if (item.BeltGenerator || item.BuffRuneGenerator || item.SkillRuneGenerator || item.BeltData || item.RuneData)
            BeltRuneDetailPopup_R39::OpenBeltRuneDetailPopup(entry);
        return;
    }

    auto shown = New<InventoryPosterData>();
    shown->poster = item.Poster;
    shown->tp = item.Poster->TrainingPoint();
    if (forceHideAmount) {
        shown->tp = entry->Amount;
        Modal::ShowPoster(shown, {.noButtons = true, .isDailyClaimReward = true});
    } else if (item.Poster->IsTPPoster()) {
        Modal::ShowPoster(shown, noButtons, entry->Amount);
    } else if (NotUsePosterDetail) {
        shown->wrestler = New<WrestlerItem>(item.Poster->WrestlerToRecruit(), 0);
        Modal::ShowPoster(shown, noButtons);
    } else {
        UIManager::Instance()->QueuePush(
            "frontEnd_poster_detail", New<ScreenInfo>(ScreenInfo{{"poster", item.Poster}, {"showCurrent", true}}), true);
    }
}
