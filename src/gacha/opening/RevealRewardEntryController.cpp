/*
 * Shows the contents of an opened card and plays their reveal. Populate turns the reward into a
 * mode (main item alone or with an extra one, each new or duplicated), works out the points and
 * dresses the images. Play then starts Reveal, which runs the steps of that mode, waits for the
 * delay and calls the callback. ForceEnd is shared by the steps: they read it as they go and jump
 * to their final state instead of animating. Populate has to come before Play, since the mode, the
 * entries and the points are taken from it.
 */
#include "gacha/opening/RevealRewardEntryController.h"

#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/animation/Tween.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/HoldFlag.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "gacha/boxes/SBGPullRoomController.h"
#include "gacha/GachaManager.h"
#include "gacha/opening/CardPackController.h"
#include "gacha/opening/GachaSequenceController.h"
#include "items/belts/BeltItemDisplayController_R39.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "items/belts/plates/RuneTileScript_R39.h"
#include "items/RewardEntry.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/ClassTierInfoController.h"
#include "ui/PlaySound.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/TweenScale.h"
#include "ui/tweens/UITweenController.h"

// Seconds
static constexpr float kCounting = 0.6f, kSkillRune = 3.6f, kExtraItemWay = 0.5f, kExtraEffect = 1;
// Used by BG_StartCountingPoint when its computed jump comes out as 0.
static constexpr int kSmallestStep = 3; // of a count: few points need none

DESCRIBE(RevealRewardEntryController)
{
    // mainRewardItemImage is used without a null check in PopulateMainItem and
    // HandleOnMiddleTween, so it belongs with the required fields.
    FIELDS(mainRewardItemImage, MainAmountText)
    OPTIONAL_FIELDS(BackgroundImage, mainRewardIcon, extraRewardItemImage, extraRewardIcon)
    OPTIONAL_FIELDS(shardIcon, attireIcon)
    OPTIONAL_FIELDS(MainItemTrainingPointText, ExtraItemTrainingPointText, shardBannerAmountText, itemName)
    OPTIONAL_FIELDS(MainItemNewItemStamp_Show, MainItemDuplicatedStampTP_Show, ExtraItemDuplicatedStamp_Show,
        ExtraItemDuplicatedStampTP_Show, PlusIcon_Show, shardDuplicateBannerTween)
    OPTIONAL_FIELDS(StampSound, CountingTPSound, CountingTPSoundEnd, ExtraCardSound)
    OPTIONAL_FIELDS(shardFrame, shardBanner, guaranteedVFX, ExtraRewardItemEffect, ExtraRewardItemPath, ObjectsToHideOnOpenBeltRune)
    OPTIONAL_FIELDS(classTierTemplate, classTierParent, runeTileTemplate, beltTileTemplate, BeltRunePlace)
}

bool RevealRewardEntryController::IsSuperstar() const { return mMainRewardEntry && mMainRewardEntry->IsSSPoster(); }

// ---- Before it is opened

// What a second one turns into.
static int PointsOf(const Ptr<RewardEntry>& entry)
{
    // A skin is worth the amount of the item it converts to, or 1 if there is none; a poster is
    // worth its training points; other types and a missing entry give 0. A poster entry must carry
    // both ItemRewarded and Poster, which are read unchecked.
    if (!entry) return 0;
    if (entry->GetItemType() == InventoryItemType::Skin) return entry->ConvertedToItem ? entry->ConvertedToItem->Amount : 1;
    return entry->GetItemType() == InventoryItemType::Poster ? entry->ItemRewarded->Poster->TrainingPoint() : 0;
}

// The type of the main item plays no part, despite the names of the modes. Without a main entry
// the result is NONE even if there is an extra one. A duplicated main item with a new extra one
// gives DUPLICATED_SUPER_STAR_NEW_GEAR_GACHA.
static RevealRewardEntryMode ModeOf(const RewardItem& reward)
{
    using enum RevealRewardEntryMode;
    if (!reward.MainRewardEntry) return NONE;
    if (!reward.ExtraRewardEntry) return reward.IsDuplicatedMainRewardEntry ? DUPLICATED_SINGLE_ONLY : NEW_SINGLE_ONLY;
    if (reward.IsDuplicatedMainRewardEntry)
        return reward.IsDuplicatedExtraRewardEntry ? DUPLICATED_SUPER_STAR_DUPLICATED_GEAR_GACHA : DUPLICATED_SUPER_STAR_NEW_GEAR_GACHA;
    return reward.IsDuplicatedExtraRewardEntry ? NEW_SUPER_STAR_DUPLICATED_GEAR_GACHA : NEW_SUPER_STAR_NEW_GEAR_GACHA;
}

// Prepares the picture without starting or stopping a reveal; Play and Reset do that. ForceEnd
// goes back to false here and is set again by Play.
void RevealRewardEntryController::Populate(const Ref<CardPackController>& card, const RewardItem& reward)
{
    cardPack = card;
    ForceEnd = false;
    mMainRewardEntry = reward.MainRewardEntry;
    mExtraRewardEntry = reward.ExtraRewardEntry;
    MainItemTrainingPoint = PointsOf(mMainRewardEntry);
    ExtraItemTrainingPoint = PointsOf(mExtraRewardEntry);
    revealMode = ModeOf(reward);

    PopulateBeltRuneReward();
    PopulateClassTier();
    if (mMainRewardEntry) PopulateMainItem();
    else Switch(mainRewardItemImage, false);
    Switch(extraRewardItemImage, bool(mExtraRewardEntry));
    if (mExtraRewardEntry && extraRewardItemImage) {
        mExtraRewardEntry->LoadItemTextureToImage(extraRewardItemImage);
        UpdateRewardEntryUI(*mExtraRewardEntry, extraRewardIcon);
    }
}

void RevealRewardEntryController::PopulateBeltRuneReward()
{
    // Empty stands in for a missing main entry, so neither tile is shown and the ordinary objects
    // stay visible.
    const InventoryItemType type = mMainRewardEntry ? mMainRewardEntry->GetItemType() : InventoryItemType::Empty;
    const bool isBelt = type == InventoryItemType::BeltItem, isRune = type == InventoryItemType::RuneItem;
    // Without a manager the item counts as a single one.
    const bool isOneOfMany = GachaManager::HasInstance() && GachaManager::Instance()->Amount != 1;
    for (const Ref<SceneObject>& part : ObjectsToHideOnOpenBeltRune) Switch(part, !isBelt && !isRune);
    if (isRune && runeTileTemplate) {
        // The tile is made for the first rune and then reused; the belt tile below works the same
        // way.
        if (!runeTile) runeTile = Instantiate(runeTileTemplate, BeltRunePlace);
        runeTile->isOneOfMany = isOneOfMany;
        runeTile->Populate(mMainRewardEntry->ItemRewarded->RuneData, nullptr, "", RuneTileMode::GachaRevealAnim);
    }
    if (isBelt && beltTileTemplate) {
        if (!beltTile) beltTile = Instantiate(beltTileTemplate, BeltRunePlace);
        beltTile->isOneOfMany = isOneOfMany;
        beltTile->Populate(mMainRewardEntry->ItemRewarded->BeltData, nullptr, "", BeltDisplayType::GachaRevealAnim);
    }
    // Runs for every type of reward, so a tile kept from an earlier card is hidden when this one
    // holds something else.
    Switch(runeTile, isRune);
    Switch(beltTile, isBelt);
}

void RevealRewardEntryController::PopulateClassTier()
{
    const bool isPoster = mMainRewardEntry && mMainRewardEntry->GetItemType() == InventoryItemType::Poster;
    const Ptr<WrestlerData> recruit = isPoster ? mMainRewardEntry->GetRecruit() : nullptr;
    Switch(classTierParent, bool(recruit));
    if (!recruit || !recruit->SSGroup()) return;
    // Made when first needed and kept for later cards. Make may give nothing, hence the check that
    // follows.
    if (!classTierInfo) classTierInfo = ClassTierInfoController::Make(classTierTemplate, classTierParent);
    if (classTierInfo) classTierInfo->SetClassTierDisplayInfo(recruit->SSGroup());
}

void RevealRewardEntryController::PopulateMainItem()
{
    const InventoryItemType type = mMainRewardEntry->GetItemType();
    const bool isCard = type == InventoryItemType::Poster || type == InventoryItemType::Skin || type == InventoryItemType::Shard;
    // Posters, skins and shards fill the whole picture: no background, and the image may be
    // stretched. Other items keep their proportions in front of the background.
    Switch(BackgroundImage, !isCard);
    mainRewardItemImage->SetKeepsAspect(!isCard);
    Write(itemName, mMainRewardEntry->GetItemName());
    mMainRewardEntry->LoadItemTextureToImage(mainRewardItemImage);
    // This asks IsSuperstar and not the Poster type, so a poster for which IsSSPoster is false
    // still shows its amount. The types left out get an empty text, which also wipes the amount of
    // an earlier item.
    const bool isCounted = !IsSuperstar() && type != InventoryItemType::Shard && type != InventoryItemType::Skin;
    Write(MainAmountText, isCounted ? "x" + ZQXLocalization::GetFormattedNumber(mMainRewardEntry->Amount) : "");
    UpdateRewardEntryUI(*mMainRewardEntry, mainRewardIcon);
}

void RevealRewardEntryController::Dress(const Ref<Image>& image, const Ptr<Sprite>& sprite)
{
    // Without a sprite the image is hidden, so it cannot go on showing the one from before.
    Switch(image, bool(sprite));
    if (image && sprite) image->SetSprite(sprite);
}

// Marks the kind of item: an icon for superstar posters and skins, a frame and a banner for
// shards. Other types leave the icon untouched.
void RevealRewardEntryController::UpdateRewardEntryUI(const RewardEntry& entry, const Ref<Image>& icon)
{
    if (entry.IsSSPoster()) {
        Dress(icon, shardIcon);
    } else if (entry.IsShard()) {
        Switch(shardFrame, true);
        // The banner starts at "+0" and normal size, because the reveal counts it up to the real
        // amount later.
        UpdateShardBannerText(0);
        if (shardBanner) shardBanner->GetTransform().SetLocalScale({1, 1, 1});
        Switch(shardBanner, true);
    } else if (entry.GetItemType() == InventoryItemType::Skin) {
        Dress(icon, attireIcon);
    }
}

void RevealRewardEntryController::UpdateShardBannerText(int amount) { Write(shardBannerAmountText, "+" + Grouped(amount)); }

// ---- The reveal

void RevealRewardEntryController::Play(Callback<> done, float delay, bool isForced, bool isSkipped)
{
    // Set before the routine starts, since the steps look at it from the very beginning.
    ForceEnd = isForced;
    if (isForced)
        if (const Ref<GachaSequenceController> room = GachaSequenceController::Instance()) room->ForceSkipExploreVFX();
    // Reveal runs PlayMode as a routine of its own, so the started ones have to be stopped too, or
    // two reveals would work on the same images. A reveal stopped before its end does not call its
    // callback.
    m_reveal.StopWithStarted();
    Switch(guaranteedVFX, mMainRewardEntry && mMainRewardEntry->IsGuaranteedReward);
    m_reveal = StartRoutine(Reveal(std::move(done), delay, isSkipped));
}

Routine RevealRewardEntryController::Reveal(Callback<> done, float delay, bool isSkipped)
{
    const RoutineHandle mode = StartRoutine(PlayMode(isSkipped));
    co_await mode; // also when it fails: without an end there would be no way out of the room
    // The delay is waited out in full, also when the reveal is forced or has nothing to show.
    co_await Seconds(delay);
    done();
}

// The steps run strictly one after another. With both items duplicated, the main item is stamped
// and counted, the extra one travels in, is stamped and counted, and the shard explosion closes
// with the points of the main item. In the modes with an extra item a forced reveal leaves that
// explosion out.
Routine RevealRewardEntryController::PlayMode(bool isSkipped)
{
    switch (revealMode) {
    case RevealRewardEntryMode::NONE: co_return;
    case RevealRewardEntryMode::NEW_SINGLE_ONLY: co_return co_await PlayNewMainItemOnly(isSkipped);
    case RevealRewardEntryMode::DUPLICATED_SINGLE_ONLY: co_return co_await PlayDuplicateMainItem(isSkipped);
    case RevealRewardEntryMode::NEW_SUPER_STAR_NEW_GEAR_GACHA: co_return co_await TweenExtraItemByPath();
    case RevealRewardEntryMode::NEW_SUPER_STAR_DUPLICATED_GEAR_GACHA: co_await TweenExtraItemByPath(); co_return co_await StampExtraItem();
    case RevealRewardEntryMode::DUPLICATED_SUPER_STAR_NEW_GEAR_GACHA:
        co_await CountMainPoints();
        co_await TweenExtraItemByPath();
        if (!ForceEnd) co_await ShardExplosion(MainItemTrainingPoint);
        co_return;
    case RevealRewardEntryMode::DUPLICATED_SUPER_STAR_DUPLICATED_GEAR_GACHA:
        co_await CountMainPoints();
        co_await TweenExtraItemByPath();
        co_await StampExtraItem();
        if (!ForceEnd) co_await ShardExplosion(MainItemTrainingPoint);
        co_return;
    }
}

// Ends when the stamp has finished playing, so callers can count points right after it. A template
// without this stamp just goes on at once.
Routine RevealRewardEntryController::PlayStamp(Ref<UITweenController> stamp)
{
    if (!stamp) co_return;
    if (ForceEnd) {
        // The object is switched on first, so that the final state of the stamp can be seen; a
        // forced stamp makes no StampSound.
        stamp->GetObject().SetActive(true);
        stamp->ForceEnd();
        co_return;
    }
    PlaySound(StampSound);
    co_await PlayToEnd(stamp);
}

// A superstar gets a stamp, shards are counted up on the banner, and belts and runes play their
// own animation. Anything else is finished at once.
Routine RevealRewardEntryController::PlayNewMainItemOnly(bool isSkipped)
{
    const InventoryItemType type = mMainRewardEntry->GetItemType();
    if (IsSuperstar()) co_return co_await PlayStamp(MainItemNewItemStamp_Show);
    if (type == InventoryItemType::Shard) {
        const int amount = mMainRewardEntry->Amount;
        // The final amount is written directly, and the explosion is left out as well.
        if (ForceEnd || isSkipped) co_return UpdateShardBannerText(amount);
        co_await BG_StartCountingPoint(shardBannerAmountText, amount);
        co_return co_await ShardExplosion(amount);
    }
    if (!ForceEnd && (type == InventoryItemType::RuneItem || type == InventoryItemType::BeltItem)) co_await PlayBelongings();
}

// Belts and runes reveal themselves; a tap would spoil it.
Routine RevealRewardEntryController::PlayBelongings()
{
    bool unused = false;
    const HoldFlag lock(cardPack ? cardPack->disableClickForAnim : unused);
    // Shared with the callback, which may still arrive after this routine has been stopped and its
    // locals are gone.
    const auto isDone = std::make_shared<bool>(false);
    const auto done = [isDone] { *isDone = true; };
    const Ptr<RuneItem_R39>& rune = mMainRewardEntry->ItemRewarded->RuneData;
    // A Buff rune with a tile reports its own end. Any other rune, or a Buff rune without a tile,
    // gets a fixed wait of 3.6 seconds. The belt tile is considered only when there is no rune, as
    // it may be left from an earlier card.
    if (runeTile && rune && rune->Type == RuneType::Buff) runeTile->PlayRevealAnim(done);
    else if (rune) co_return co_await Seconds(kSkillRune);
    else if (beltTile) beltTile->PlayRevealAnim(done);
    else co_return;
    // The whole reveal hangs on this: until the tile calls back, the callback given to Play is not
    // reached.
    co_await Until([isDone] { return *isDone; });
}

// Superstars show their points on the shard banner; other items use a stamp and the training point
// text.
Routine RevealRewardEntryController::PlayDuplicateMainItem(bool isSkipped)
{
    if (IsSuperstar()) co_return co_await PlayDuplicateSuperStarR29(isSkipped);
    co_await CountMainPoints();
    if (!ForceEnd) co_await ShardExplosion(MainItemTrainingPoint);
}

Routine RevealRewardEntryController::CountMainPoints()
{
    co_await PlayStamp(MainItemDuplicatedStampTP_Show);
    // Forced, the text gets the same final value that the count would have ended on.
    if (!ForceEnd) co_await BG_StartCountingPoint(MainItemTrainingPointText, MainItemTrainingPoint);
    else Write(MainItemTrainingPointText, "+" + Grouped(MainItemTrainingPoint));
}

Routine RevealRewardEntryController::PlayDuplicateSuperStarR29(bool isSkipped)
{
    Switch(shardBanner, true);
    // Both ways jump to the end of the banner tween, but a skipped reveal keeps its sounds while a
    // forced one is silent.
    if (ForceEnd || isSkipped) {
        if (shardDuplicateBannerTween) {
            shardDuplicateBannerTween->Play(/*playSounds=*/!ForceEnd);
            shardDuplicateBannerTween->ForceEnd();
        }
        UpdateShardBannerText(MainItemTrainingPoint);
        HideCardStars();
    } else {
        // Reset before the tween brings the banner in, so no older amount is seen on it.
        UpdateShardBannerText(0);
        co_await PlayToEnd(shardDuplicateBannerTween);
        HideCardStars();
        co_await BG_StartCountingPoint(shardBannerAmountText, MainItemTrainingPoint);
    }
    // Played in this mode even when the reveal is forced or skipped.
    co_await ShardExplosion(MainItemTrainingPoint);
}

// Counts up in about 0.6 seconds however many points there are, by making the jumps larger. A
// missing text ends it at once.
Routine RevealRewardEntryController::BG_StartCountingPoint(Ref<Text> text, int points)
{
    if (!text) co_return;
    const Ref<TweenScale> pulse = text->GetComponent<TweenScale>();
    // One number per pulse of the text. The check for a positive duration also keeps the division
    // below away from zero.
    const float step = pulse && pulse->duration > 0 ? pulse->duration : 0.1f;
    if (pulse) pulse->SetComponentEnabled(true);
    // With a step of 0.1 there are 6 steps, so 100 points give a jump of 16: the text shows 1, 17,
    // 33, 49, 65, 81 and then 100. With 5 points the jump rounds down to 0 and the smallest step
    // of 3 takes over: 1, then 5.
    const int jump = std::max(int(float(points) / (kCounting / step)), 0);
    // Stops while the next number would still be below the total, so the exact total is written
    // once, after the loop. With 4 points or fewer the loop does not run at all.
    for (int shown = 1; shown + (jump ? jump : kSmallestStep) < points; shown += jump ? jump : kSmallestStep) {
        Write(text, "+" + Grouped(shown));
        PlaySound(CountingTPSound);
        co_await Seconds(step);
    }
    PlaySound(CountingTPSoundEnd);
    Write(text, "+" + Grouped(points));
    if (pulse) pulse->SetComponentEnabled(false);
}

// By how many shards the superstar has grown. Boxes with a shared stock show that themselves.
Routine RevealRewardEntryController::ShardExplosion(int points)
{
    const Ref<GachaSequenceController> room = GachaSequenceController::Instance();
    if (!room || (UIManager::HasInstance() && UIManager::Instance()->GetScreen<SBGPullRoomController>())) co_return;
    // Shared for the same reason as in PlayBelongings: the room may answer after this routine has
    // been stopped.
    const auto isDone = std::make_shared<bool>(false);
    room->ShardExplosion(points, mMainRewardEntry, [isDone] { *isDone = true; });
    co_await Until([isDone] { return *isDone; });
}

// ---- The outfit that came with a superstar

Routine RevealRewardEntryController::TweenExtraItemByPath()
{
    if (!extraRewardItemImage) co_return;
    // Forced, the same steps run in no time, so the parent, scale and order of the image end up as
    // after a normal reveal.
    const float seconds = ForceEnd ? 0 : kExtraItemWay;
    List<Vector3> way;
    for (const Ref<SceneObject>& anchor : ExtraRewardItemPath)
        if (anchor) way.Add(anchor->GetTransform().GetPosition());
    // Not awaited: it waits for the travel time itself and then goes on beside the steps that
    // follow.
    StartRoutine(ShowExtraEffect(seconds));
    Tween::Scale(extraRewardItemImage, {0.8f, 0.8f, 0.8f}, 0.6f * seconds).With(Ease::Linear);
    // The two parts fill the whole way: 0.3 seconds down to 0.8, then 0.2 seconds down to about
    // half size. The image changes its parent where they meet, 0.3 seconds into the 0.5.
    Tween::Scale(extraRewardItemImage, {0.5f, 0.45f, 0.5f}, 0.4f * seconds)
        .With(Ease::Linear)
        .After(0.6f * seconds)
        .OnStart(Bind(this, &RevealRewardEntryController::HandleOnMiddleTween));
    // Without anchors the image stays where it is, but the wait keeps the timing of the scale
    // tweens and the effect.
    if (!way.empty()) co_await Tween::Path(extraRewardItemImage, way, seconds).With(Ease::Linear);
    else co_await Seconds(seconds);
}

// From here on it lies in front of the superstar.
void RevealRewardEntryController::HandleOnMiddleTween()
{
    extraRewardItemImage->GetObject().SetParent(&mainRewardItemImage->GetObject());
    if (const Ref<Canvas> canvas = extraRewardItemImage->GetComponent<Canvas>()) canvas->SetSortingOrder(2);
}

// The delay equals the travel time, so the sound, the effect and the plus icon come as the extra
// item arrives.
Routine RevealRewardEntryController::ShowExtraEffect(float delay)
{
    co_await Seconds(delay);
    Switch(ExtraRewardItemEffect, true);
    PlaySound(ExtraCardSound);
    PlayTween(PlusIcon_Show);
    // The tween is started above in either case and, when forced, pushed straight to its end.
    if (ForceEnd && PlusIcon_Show) PlusIcon_Show->ForceEnd();
    co_await Seconds(ForceEnd ? 0 : kExtraEffect);
    Switch(ExtraRewardItemEffect, false);
}

Routine RevealRewardEntryController::StampExtraItem()
{
    // This stamp is not awaited, so it plays together with the points stamp below, whose end
    // starts the count.
    if (!ForceEnd) PlayTween(ExtraItemDuplicatedStamp_Show);
    else if (ExtraItemDuplicatedStamp_Show) ExtraItemDuplicatedStamp_Show->ForceEnd();
    co_await PlayStamp(ExtraItemDuplicatedStampTP_Show);
    if (!ForceEnd) co_await BG_StartCountingPoint(ExtraItemTrainingPointText, ExtraItemTrainingPoint);
    else Write(ExtraItemTrainingPointText, "+" + Grouped(ExtraItemTrainingPoint));
}

// ---- For others

void RevealRewardEntryController::Reset() { m_reveal.StopWithStarted(); }

// Switches off as many stars as the card has in total, at the places where they came to rest. The
// duplicated superstar reveal calls it once the banner is fully in.
void RevealRewardEntryController::HideCardStars()
{
    if (!cardPack) return;
    for (const Ref<SceneObject>& star : cardPack->DestinationStars(cardPack->TotalStarAmount())) Switch(star, false);
}

// Takes down what UpdateRewardEntryUI, the duplicated superstar reveal and Play have switched on.
void RevealRewardEntryController::DisableShardFrame()
{
    for (const Ref<SceneObject>& part : {shardFrame, shardBanner, guaranteedVFX}) Switch(part, false);
}
