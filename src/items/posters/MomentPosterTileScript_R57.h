#pragma once
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "items/posters/MomentPosterFilterType.h"

class AudioClip;
class BadgeScript_R51;
class Image;
class MomentPosterInventoryController_R57;
class MomentPosterItem;
class Text;
class Value;
class WrestlerItem;

// Where a tile stands. That decides its badges, and whether it takes taps.
ENUM(MomentPosterTileMode, Inventory = 0, EvolveTab, SSManageScreen, PosterBoostIcon, BoostedBenefitTooltip, UnlockPosterPopup, Default)

// The card of a moment poster, with a face for each of its states. A tap activates, unlocks or opens the poster.
class MomentPosterTileScript_R57 : public Component {
    COMPONENT(MomentPosterTileScript_R57, Component)
public:
    // Without a poster it keeps the one it has. `superstar`: for whom it is shown.
    void Populate(const Ptr<MomentPosterItem>& poster, const Ref<MomentPosterInventoryController_R57>& inventory, MomentPosterTileMode mode,
        const Ptr<WrestlerItem>& superstar = nullptr);
    void UpdateActiveUI(); // the face of an active poster, whatever its state
    void PopulateBadge();
    void RefreshOnFocus();
    void SetRarityText(int rarity);
    void UpdateVfxLevelUpPoster(); // the level before, and a moment later the new one

    void OnClickItem();
    void OnClickUnlock();
    void GetPosterSortType(); // takes over that of the inventory

    Ptr<MomentPosterItem> momentPosterItem;

    // Parts of the template
    Ref<Image> posterArt, topBackground, bottomBackground, tokenIcon;
    Ref<Text> rarityLabel, greyRarityLabel, levelLabel, classLabel, maxLevelLabel;
    Ref<Text> tokensHeld, tokensRequired, superstarsQualified, superstarsRequired;
    Ref<SceneObject> raritySection, bottomLeftSection, tokenSection, superstarSection, unlockButton, shine;
    List<Ref<SceneObject>> greyOverlays;
    Ref<BadgeScript_R51> newBadge;
    Ref<SceneObject> idleAnchor, unlockAnchor, arrowAnchor, rarityUpAnchor; // of effects
    Ptr<AudioClip> activationSound;

private:
    bool TakesTaps() const;
    void ShowPosterData();
    void ShowLevel(int level);
    void ShowState();
    void ShowTokenIcon();
    void ShowOnlyTheCard(bool withLabels);
    void SetGrey(bool grey);
    void Activate();
    void OpenDetails();
    void OnUnlockAnswered(bool succeeded, const Value&);
    Routine OpenDetailsAfter(float seconds);
    Routine ShowLevelAfter(float seconds);

    MomentPosterTileMode _momentPosterTileMode = MomentPosterTileMode::Default;
    Ref<MomentPosterInventoryController_R57> controller;
    Ptr<WrestlerItem> specificWrestlerItem;
    MomentPosterFilterType posterFilterType = MomentPosterFilterType::Rarity; // the order in which the details are leafed through
    bool isDecendingSort = false;
    bool isRequestingServer = false;
    std::string m_unlockingID; // of the poster that the request is for; a list may fill the tile with another one meanwhile
};
