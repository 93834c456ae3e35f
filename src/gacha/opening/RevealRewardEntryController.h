#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "gacha/RewardItem.h"

class AudioClip;
class BeltItemDisplayController_R39;
class CardPackController;
class ClassTierInfoController;
class Image;
class RuneTileScript_R39;
class Sprite;
class Text;
class UITweenController;

// By what the card holds: one thing, or a superstar with his outfit; new, or a second one.
ENUM(RevealRewardEntryMode, NONE = 0, NEW_SINGLE_ONLY, DUPLICATED_SINGLE_ONLY, NEW_SUPER_STAR_NEW_GEAR_GACHA,
    NEW_SUPER_STAR_DUPLICATED_GEAR_GACHA, DUPLICATED_SUPER_STAR_NEW_GEAR_GACHA, DUPLICATED_SUPER_STAR_DUPLICATED_GEAR_GACHA)

// Shows on an opened card what it held, with stamps, counted points and the shards of superstars.
//
//     reveal->Populate(package, reward);
//     reveal->Play(Bind(this, &Package::OnRevealed), 0.25f, /*isForced*/ false, /*isSkipped*/ false);
//
// Each Play replaces the one before. A forced one only puts everything in its place.
class RevealRewardEntryController : public Component {
    COMPONENT(RevealRewardEntryController, Component)
public:
    void Populate(const Ref<CardPackController>& card, const RewardItem& reward);
    void Play(Callback<> done, float delay, bool isForced, bool isSkipped); // calls back so many seconds after all has been shown
    void Reset();
    void HideCardStars();
    void DisableShardFrame();

    RevealRewardEntryMode revealMode = RevealRewardEntryMode::NONE;

    // ---- Template
    Ref<Image> BackgroundImage, mainRewardItemImage, mainRewardIcon;
    Ref<Image> extraRewardItemImage, extraRewardIcon;
    Ptr<Sprite> shardIcon, attireIcon;
    Ref<Text> MainAmountText, MainItemTrainingPointText, ExtraItemTrainingPointText, shardBannerAmountText;
    Ref<Text> itemName;
    Ref<UITweenController> MainItemNewItemStamp_Show, MainItemDuplicatedStampTP_Show, ExtraItemDuplicatedStamp_Show,
        ExtraItemDuplicatedStampTP_Show, PlusIcon_Show, shardDuplicateBannerTween;
    Ptr<AudioClip> StampSound, CountingTPSound, CountingTPSoundEnd, ExtraCardSound;
    Ref<SceneObject> shardFrame, shardBanner, guaranteedVFX, ExtraRewardItemEffect, classTierTemplate;
    List<Ref<SceneObject>> ExtraRewardItemPath;
    List<Ref<SceneObject>> ObjectsToHideOnOpenBeltRune;
    Ref<Transform> classTierParent;
    Ref<SceneObject> BeltRunePlace; // for their tiles
    Ref<RuneTileScript_R39> runeTileTemplate;
    Ref<BeltItemDisplayController_R39> beltTileTemplate;

protected:
    virtual void UpdateRewardEntryUI(const RewardEntry& entry, const Ref<Image>& icon);
    virtual Routine PlayNewMainItemOnly(bool isSkipped);
    virtual Routine PlayDuplicateMainItem(bool isSkipped);
    virtual Routine PlayDuplicateSuperStarR29(bool isSkipped);
    virtual Routine BG_StartCountingPoint(Ref<Text> text, int points); // about 0.6 s

    Routine ShardExplosion(int points);
    Routine PlayStamp(Ref<UITweenController> stamp);
    static void Dress(const Ref<Image>& image, const Ptr<Sprite>& sprite); // hidden without one

    Ref<CardPackController> cardPack;
    Ptr<RewardEntry> mMainRewardEntry, mExtraRewardEntry;
    int MainItemTrainingPoint = 0, ExtraItemTrainingPoint = 0;
    bool ForceEnd = false;

private:
    void PopulateBeltRuneReward();
    void PopulateClassTier();
    void PopulateMainItem();
    void UpdateShardBannerText(int amount);
    bool IsSuperstar() const;
    Routine Reveal(Callback<> done, float delay, bool isSkipped);
    Routine PlayMode(bool isSkipped);
    Routine PlayBelongings();
    Routine CountMainPoints();
    Routine StampExtraItem();
    Routine TweenExtraItemByPath();
    void HandleOnMiddleTween();
    Routine ShowExtraEffect(float delay);

    RoutineHandle m_reveal;
    Ref<RuneTileScript_R39> runeTile;
    Ref<BeltItemDisplayController_R39> beltTile;
    Ref<ClassTierInfoController> classTierInfo;
};
