// GrabBagModalScript: the rewards, one after the other.
#include "gacha/GrabBagModalScript.h"

#include "app/assets/ZQXSoundPlayer.h"
#include "app/moments/Sparks.h"
#include "app/profile/inventory/CurrencyTileScript.h"
#include "app/profile/inventory/InventoryTileScript.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "engine/render/Material.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/home/FactionHomeController_r47.h"
#include "gacha/GrabBagManager.h"
#include "gacha/GrabbagResultController.h"
#include "gacha/GrabBagRewards.h"
#include "items/belts/BeltItemDisplayController_R39.h"
#include "items/belts/BeltRuneDetailPopup_R39.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "items/belts/plates/RuneTileScript_R39.h"
#include "items/RewardEntry.h"
#include "superstars/model/ShardDataManager.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/PosterTileScript.h"
#include "superstars/tiles/SkinTileScript.h"
#include "ui/PlaySound.h"
#include "ui/ProgressBar.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/TweenScale.h"
#include "ui/tweens/UITweenController.h"

static Routine PlayToEnd(Ref<UITweenController> tween, Ptr<AudioClip> sound)
{
    if (tween) PlaySound(sound);
    return PlayToEnd(tween);
}

static std::string Times(int count) { return "x" + Grouped(count); }
static bool IsBuffRune(const InventoryItem& item)
{
    return item.ItemType == InventoryItemType::RuneItem && item.RuneData->Type == RuneType::Buff;
}

// ---- The course of a reveal

void GrabBagModalScript::DoReveal(Rewards rewards)
{
    m_reveal.Stop();
    m_reveal = StartRoutine(Reveal(std::move(rewards)));
}

Routine GrabBagModalScript::Reveal(Rewards rewards)
{
    mScheduleRwCoroutine.Stop();
    isSkip = false;
    mIsOpening = true;
    listRewards = rewards;
    HidePrizes();
    Switch(mContinuePrizeBtn, false);
    Switch(mSkipShardAnimationBtn, false);
    Write(BagRevealCount, isOpenAll ? "" : Times(rewards.Count()));
    Switch(objR42FreeBagRoot, false);

    co_await PlayToEnd(mQuickReveal ? QuickBagDropTween : BagDropTween, BagDropSound);
    if (isOpenAll) co_await CountUp(rewards.Count());
    co_await WaitForTap();
    if (!isSkip) co_await PlayToEnd(BagOpenTween, BagOpenSound);
    int left = rewards.Count();
    for (const Ptr<RewardEntry>& reward : rewards) {
        left--;
        if (isSkip) break;
        if (!ShowPrize(reward)) continue;
        co_await Present(reward, left);
        co_await WaitForTap();
        if (!isSkip) co_await PutAway(reward);
    }
    co_await EndReveal();
}

// Many bags are poured into one, whose number grows in five steps.
Routine GrabBagModalScript::CountUp(int total)
{
    if (smallBagImage && BagImage) smallBagImage->SetSprite(BagImage->GetSprite());
    Write(smallBagValue, Format("+{0}", totalOpenBag));
    co_await PlayToEnd(SmallBagDropTween);
    Switch(smallBagImage, false);
    for (int count = 0; count < total;) {
        count = std::min(count + std::max(total / 5, 1), total);
        Write(BagRevealCount, Times(count));
        PlayTween(count == total ? lastValueIncreasementTween : valueIncreasementTween);
        co_await Seconds(0.15);
    }
    Write(BagRevealCount, Times(total));
}

Routine GrabBagModalScript::WaitForTap()
{
    mIsNextPriceClicked = false;
    Switch(mContinuePrizeBtn, true); // its hint shows only while a tap does something
    co_await Until([this] { return mIsNextPriceClicked || isSkip; });
    Switch(mContinuePrizeBtn, false);
}

Routine GrabBagModalScript::Present(Ptr<RewardEntry> reward, int left)
{
    // Belts and buff runes tell their names only after an animation of their own.
    const bool isBelt = reward->GetItemType() == InventoryItemType::BeltItem;
    const bool isNamedLater = isBelt || IsBuffRune(*reward->ItemRewarded);
    if (BagRevealItemName) BagRevealItemName->SetAlpha(isNamedLater ? 0 : 1);
    Write(BagRevealCount, Times(left)); // down to x0
    if (!isNamedLater) PlayTween(ItemNameRevealTween);
    co_await PlayToEnd(ItemRevealTween, ItemRevealSound);
    if (!isNamedLater) co_return;
    co_await Seconds(0.5);
    ReadyForRevealAnim = true;
    const Callback<> showName = Bind(this, [](GrabBagModalScript& self) { PlayTween(self.ItemNameRevealTween); });
    if (isBelt) mBeltPrizeInst->PlayRevealAnim(showName);
    else mRunePrizeInst->PlayRevealAnim(showName);
}

Routine GrabBagModalScript::PutAway(Ptr<RewardEntry> reward)
{
    if (isDuplicate || reward->IsShard()) co_await SendShardsToSuperstar();
    else co_await PlayToEnd(RemovePrizeTween);
    HidePrizes();
}

// The last of the template's tweens ends this by calling OnFinishShardAnimation.
Routine GrabBagModalScript::SendShardsToSuperstar()
{
    isShardTweenPlaying = true;
    Switch(mSkipShardAnimationBtn, true);
    if (isDuplicate) {
        mPosterPrizeInst->SetActiveRarity(false);
        mPosterPrizeInst->isOpeningShardAnimation = true;
        for (const auto& tween : {mPosterPrizeInst->shardDuplicateTween, shard_RemoveDupPrizeTween, shard_ExplosionTween}) PlayTween(tween);
        PlaySound(DuplicateSound);
        Write(BagRevealItemName, ZQXLocalization::Get("!!GRAB_BAG_DUPLICATE"));
    } else {
        shard_ExplosionTween->PlayWithNewStartTime(0);
        shard_MidToDownTween->Play();
    }
    co_await Until([this] { return !isShardTweenPlaying; });
}

bool GrabBagModalScript::IsIdleOnTop() const { return UIManager::Instance()->IsIdle() && UIManager::Instance()->TopScreen().get() == this; }

bool GrabBagModalScript::CanOpenAnother() const
{
    if (mMode == GrabBagMode::MissionReward || mMode == GrabBagMode::CashContractBag || mMode == GrabBagMode::VersusBagInfo) return false;
    const Ref<UIManager>& screens = UIManager::Instance();
    const bool isOfFaction = screens->GetAllScreens().Contains(screens->GetScreen<FactionHomeController_r47>());
    if (isOpenAll || !Row() || isOfFaction) return false;
    if (mGrabBag->useToken()) return Balance() > 0;
    return mGrabBag->availableCount() != 0 && (mGrabBag->timeLeft() != 0 || mMode == GrabBagMode::SubsScheduleReward);
}

Routine GrabBagModalScript::EndReveal()
{
    if (isOpenAll && !isSkip) {
        OnClickSkip();
        co_await m_summaryWatch;
    }
    BlockToasts(false);
    mQuickReveal = true;
    Switch(ButtonSkip, false);
    if (!CanOpenAnother()) {
        mIsContractRevealed = mMode == GrabBagMode::CashContractBag;
        if (BagResetAndExitTween) OutroTween = BagResetAndExitTween;
        // Back does nothing while the stack is busy, and it closes whatever lies on top.
        co_await Until([this] { return IsIdleOnTop(); });
        UIScreen::Back();
    } else {
        const bool isBought = !mGrabBag->useToken() && mMode != GrabBagMode::SubsScheduleReward;
        Switch(ButtonBuyQuick, isBought);
        Switch(ButtonOpenQuick, !isBought);
        co_await PlayToEnd(QuickResetTween, BagResetSound);
    }
    mIsOpening = false;
}

void GrabBagModalScript::OnClickQuickBack()
{
    if (mIsOpening) return;
    mQuickReveal = false;
    PlayTween(QuickBackTween);
    ShowLeagueStrip();
    RefreshDisplay();
}

// At once back to the bag and its contents.
void GrabBagModalScript::AbortReveal()
{
    if (!mIsOpening && !mQuickReveal) return;
    for (const RoutineHandle& routine : {m_reveal, m_summaryWatch}) routine.Stop();
    for (const Ref<UITweenController>& tween : GetComponentsBelow<UITweenController>())
        if (tween->AnyTweenPlaying()) tween->ForceEndDisableTargetObj();
    mIsOpening = mQuickReveal = false;
    BlockToasts(false);
    HidePrizes();
    if (!QuickBackTween) return;
    QuickBackTween->Play();
    QuickBackTween->ForceEndDisableTargetObj();
}

// ---- The summary

void GrabBagModalScript::OnClickSkip()
{
    if (!mIsOpening || isSkip || m_summaryWatch) return;
    m_summaryWatch = StartRoutine(WatchSummary());
    const Rewards sorted = GrabBagRewards::SortSummaryRewarded(listRewards);
    const ScreenInfo summary{
        {"rewards", sorted}, {"IsInventory", 1}, {"rewardItems", PlayerInfoScriptExtension::GetRewardItemsFromRewardEntries(sorted)}};
    UIManager::Instance()->QueuePush(GrabbagResultController::PREFAB_NAME, New<ScreenInfo>(summary), /*showOnTop*/ true);
}

Routine GrabBagModalScript::WatchSummary()
{
    // An idle stack has either shown the summary or dropped it.
    co_await Until([this] { return IsIdleOnTop(); });
    isSkip = true;
}

// ---- Prizes

// False for what has no tile; only the summary lists that.
bool GrabBagModalScript::ShowPrize(const Ptr<RewardEntry>& reward)
{
    if (!reward->ItemRewarded) return false;
    const InventoryItem& item = *reward->ItemRewarded;
    const auto show = [](const auto& tile) {
        Switch(tile, true);
        return bool(tile);
    };
    const Callback<> explain = [reward] { BeltRuneDetailPopup_R39::OpenBeltRuneDetailPopup(reward); };
    isDuplicate = ReadyForRevealAnim = false;
    Write(BagRevealItemName, ZQXLocalization::Get(reward->GetItemName()));
    switch (item.ItemType) {
    case InventoryItemType::Poster:
    case InventoryItemType::Shard:
        if (!show(mPosterPrizeInst)) return false;
        if (item.Shard) ShowShards(reward);
        else ShowPoster(reward);
        break;
    case InventoryItemType::Token:
    case InventoryItemType::Currency:
        if (!show(mCurrencyPrizeInst)) return false;
        mCurrencyPrizeInst->Populate(reward, true);
        PlayTween(mCurrencyPrizeInst->ResetAltCountTween);
        break;
    case InventoryItemType::Skin:
        if (!show(mSkinPrizeInst)) return false;
        mSkinPrizeInst->Populate(reward);
        mSkinPrizeInst->SetActiveCurrencyAmount(bool(reward->ConvertedToItem));
        break;
    case InventoryItemType::BeltItem:
        if (!show(mBeltPrizeInst)) return false;
        mBeltPrizeInst->isOneOfMany = GrabBagManager::Instance()->OpenCount > 1;
        mBeltPrizeInst->Populate(item.BeltData, explain, Times(reward->Amount), BeltDisplayType::GrabbagRevealAnim);
        break;
    case InventoryItemType::RuneItem:
        if (!show(mRunePrizeInst)) return false;
        mRunePrizeInst->isOneOfMany = GrabBagManager::Instance()->OpenCount > 1;
        mRunePrizeInst->Populate(
            item.RuneData, explain, Times(reward->Amount), IsBuffRune(item) ? RuneTileMode::GrabbagRevealAnim : RuneTileMode::None);
        break;
    default: return false;
    }
    Switch(BagRevealItemName, true);
    return true;
}

void GrabBagModalScript::ShowPoster(const Ptr<RewardEntry>& reward)
{
    const InventoryItem& item = *reward->ItemRewarded;
    const bool becamePoints = item.PosterUsage == PosterUsageType::TP;
    const Ptr<WrestlerData> row = item.Poster->WrestlerToRecruit();
    isDuplicate = becamePoints && row && row->SSGroup();
    if (!isDuplicate) {
        mPosterPrizeInst->Populate(reward);
        if (!becamePoints || !item.Poster->IsTPPoster() || !isOpenAll) return;
        mPosterPrizeInst->SetTPPosterPoint(reward->Amount); // the sum of all of its colour, which no single poster's name fits
        mPosterPrizeInst->SetTechPoint(reward->Amount);
        return Write(BagRevealItemName, {});
    }

    const int shards = reward->Amount * item.Poster->TrainingPoint();
    const Ptr<WrestlerItem> superstar = PlayerInfoScript::Resources().GetWrestlerBySSGroupID(row->GroupID());
    mPosterPrizeInst->Populate(reward, Bind(this, &GrabBagModalScript::LoadShardTextureCallback));
    Write(mPosterPrizeInst->shardBannerText, Format("+{0}", shards));
    Switch(mInvTileInst, true);
    if (mInvTileInst) mInvTileInst->PopulateOpenGrabbag(*reward, superstar, row->SSGroup());
    shardBalance = item.Balance;
    UpdateShardProgressBar(row->SSGroup()->ShardID(), superstar, shards);
}

void GrabBagModalScript::ShowShards(const Ptr<RewardEntry>& reward)
{
    const std::string& id = reward->ItemRewarded->Shard->ID;
    const Ptr<WrestlerItem> superstar = ShardDataManager::GetWrestlerItemByShardID(id);
    mPosterPrizeInst->PopulateShard(reward, /*useBanner*/ true, Bind(this, &GrabBagModalScript::LoadShardTextureCallback));
    Switch(mInvTileInst, true);
    if (mInvTileInst) mInvTileInst->PopulateOpenGrabbag(*reward, superstar, nullptr);
    shardBalance = ShardDataManager::GetShardAmount(id);
    UpdateShardProgressBar(id, superstar, reward->Amount);
}

void GrabBagModalScript::HidePrizes()
{
    m_shardCounter.Stop();
    if (mPosterPrizeInst) mPosterPrizeInst->SetActiveRarity(true);
    if (mBeltPrizeInst && mBeltPrizeInst->GetObject().IsActiveItself()) mBeltPrizeInst->ResetVFXState();
    if (mRunePrizeInst && mRunePrizeInst->GetObject().IsActiveItself()) mRunePrizeInst->ResetAnimState();
    for (const Ref<SceneObject>& parent : {PrizeItemParent, DupItemParent})
        for (const Ref<SceneObject>& tile : parent->Children()) tile->SetActive(false);
    Switch(BagRevealItemName, false);
}

void GrabBagModalScript::OnRevealSash(bool isShard)
{
    if (mPosterPrizeInst && mPosterPrizeInst->GetObject().IsActive())
        PlayTween(isShard ? mPosterPrizeInst->SashRevealTweenForShard : mPosterPrizeInst->SashRevealTween);
}

void GrabBagModalScript::OnPresentPrize()
{
    if (mPosterPrizeInst && mPosterPrizeInst->GetObject().IsActive()) PlayTween(mPosterPrizeInst->GlintFXTween);
    else if (mCurrencyPrizeInst && mCurrencyPrizeInst->GetObject().IsActive()) PlayTween(mCurrencyPrizeInst->RevealAltCountTween);
}

// ---- Shards fly to their superstar

void GrabBagModalScript::LoadShardTextureCallback(const Ptr<Texture>& texture)
{
    if (shardMaterial) shardMaterial->SetTexture("_MainTex", texture);
}

// The bar is for superstars that the shards bring nearer; others only count them.
void GrabBagModalScript::UpdateShardProgressBar(std::string_view shardID, const Ptr<WrestlerItem>& superstar, int gained)
{
    shardOrigin = std::max(shardBalance - gained, 0);
    shardRecuitValue = ShardDataManager::GetAmountOfShardToFuseOrRecruit(shardID);
    Write(shardAmount, Format("+{0}", gained));
    Switch(shardProgressBarGO, !superstar || superstar->CanFuseOrRecruitByShard());
    ShowShardCount(shardOrigin);
}

void GrabBagModalScript::ShowShardCount(int count)
{
    if (!shardProgressBarGO->IsActiveItself()) return shardProgressBar->SetText(Format("+{0}", count));
    shardProgressBar->SetText(Format("{0}/{1}", count, shardRecuitValue));
    shardProgressBar->SetFillAmount(shardRecuitValue > 0 ? float(count) / float(shardRecuitValue) : 1);
}

void GrabBagModalScript::StartCountingShardPoint()
{
    m_shardCounter.Stop();
    m_shardCounter = StartRoutine(CountShards());
}

// Ever faster, one step for each beat of the number.
Routine GrabBagModalScript::CountShards()
{
    const Ref<TweenScale> beat = shardProgressBar->GetValueText()->GetComponent<TweenScale>();
    if (beat) {
        beat->SetComponentEnabled(true);
        const int gained = shardBalance - shardOrigin;
        const float perBeat = float(gained) * beat->duration / 0.2f;
        const int jump = perBeat < 1 ? 3 : ToInt(perBeat);
        for (int step = 1, shown = shardOrigin + 1; step + jump < gained && shown <= shardBalance; step += jump, shown += step) {
            ShowShardCount(shown);
            PlaySound(CountingShardSound);
            co_await Seconds(beat->duration);
        }
        beat->SetComponentEnabled(false);
    }
    PlaySound(AddToBoxSound);
    ShowShardCount(shardBalance);
}

// The first tap skips to where the shards move, the second one to the end.
void GrabBagModalScript::SkipShardAnimation()
{
    if (!isShardTweenPlaying) return;
    const Ref<UITweenController>& removal = isDuplicate ? shard_RemoveDupPrizeTween : shard_MidToDownTween;
    if (DuplicateSound && ZQXSoundPlayer::HasInstance()) ZQXSoundPlayer::Instance()->StopSound(DuplicateSound);
    if (isSkipShardAnimStepOne) {
        if (isDuplicate) Switch(mPosterPrizeInst, false);
        if (isDuplicate && mPosterPrizeInst->shardDuplicateTween) mPosterPrizeInst->shardDuplicateTween->ForceEnd();
        removal->ForceEnd();
        shard_ExplosionTween->ForceEndDisableTargetObj();
        return shard_SkipAnimationTween->Play();
    }
    shard_MidToDown_Two_Tween->ForceEndDisableTargetObj();
    if (shard_SkipAnimationTween->AnyTweenPlaying()) shard_SkipAnimationTween->ForceEnd();
    else removal->ForceEndDisableTargetObj();
    OnFinishShardAnimation();
}

void GrabBagModalScript::OnShardExplosion()
{
    const Ref<SceneObject> pieces = FindBelow(GetObject(), "Pieces");
    if (pieces && mPosterPrizeInst && mPosterPrizeInst->GetObject().IsActive()) {
        pieces->GetComponent<Sparks>()->pictureOf = mPosterPrizeInst->PosterIcon;
        pieces->SetActive(false); // they begin anew
        pieces->SetActive(true);
    }
    Switch(mPosterPrizeInst, false);
    PlaySound(ExplosionSound);
}

void GrabBagModalScript::OnPlayExplosionAudioClip() { PlaySound(ExplosionSound_Two); }

void GrabBagModalScript::OnShardMove()
{
    isSkipShardAnimStepOne = false;
    PlayTween(shard_MidToDown_Two_Tween);
    PlaySound(MoveSound);
}

void GrabBagModalScript::OnFinishShardAnimation()
{
    isShardTweenPlaying = false;
    isSkipShardAnimStepOne = true;
    mPosterPrizeInst->isOpeningShardAnimation = false;
    Switch(mPosterPrizeInst->shardFrame, false);
    Switch(mPosterPrizeInst->shardBanner, false);
    Switch(mSkipShardAnimationBtn, false);
}
