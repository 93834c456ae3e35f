#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Ptr.h"
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class AudioClip;
class FightCardSlotRequirement;
class Image;
class Text;
class UICSSBonusIconHolderPrematch_R44;
class WrestlerTileScript;

// One place in the line-up of a fight card or feud: a superstar's card, or whom it asks for while it is free. The screen decides who
// stands there.
class FightClubWrestlerSlot_1_2_Script : public Component {
    COMPONENT(FightClubWrestlerSlot_1_2_Script, Component)
public:
    void Populate(int index, const FightCardSlotRequirement* needs);             // empty; none: anybody may stand here
    bool SetWrestler(const Ptr<WrestlerItem>& superstar, bool forceSet = false); // whether that was another one
    void SetSelectable(bool isSelectable);
    void UpdateWrestlerInfo(); // talent, stars and health, which change elsewhere
    void FireSlotFX();

    bool hasRequirements() const;
    std::string DescribeRequirement() const; // "Night Shift, Women"

    void OnClickWrestler();

    int index = 0; // in the line-up
    Ptr<WrestlerItem> wrestlerItem;
    const FightCardSlotRequirement* mReqData = nullptr; // of the line-up, which outlives the slot
    Callback<Ref<FightClubWrestlerSlot_1_2_Script>> clickOverride;
    Ref<UICSSBonusIconHolderPrematch_R44> UICSSBoostedIcon;

private:
    void ShowRequirement();
    void ShowRequiredStars();

    Ref<WrestlerTileScript> tile;
    Ref<SceneObject> slottedWrestlerInfoObject;
    Ref<Text> wrestlerNameText, wrestlerTaglineText;
    Ref<SceneObject> freePlace, plusIconObject, requiredWrestlerInfoObject; // while nobody stands here
    Ref<Image> silhouette;                                                  // of a man or a woman, if it must be one
    Ref<Text> reqText;
    List<Ref<Image>> reqIcons; // the first groups that it asks for; the others are named
    Ref<SceneObject> reqRarityStarsGroup;
    List<Ref<Image>> reqRarityStars;
    Ref<Image> reqNewRarityStar; // in place of more than five
    Ref<Text> reqTxtNewRarityStar;
    Ptr<AudioClip> SlotFXSound;
    bool mCanSelectWrestler = true;
};
