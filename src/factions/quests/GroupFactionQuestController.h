#pragma once
#include "engine/animation/Tween.h"
#include "engine/core/Map.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "factions/headquarters/FactionQoLBenefitData.h"

class CountdownController_R44;
class GroupFactionQuest;
class GroupFactionQuestController;
class GroupFactionQuestManager;
class GroupFactionQuestMilestoneController;
class Image;
class Slider;
class Text;

// One of the quests that the faction works on together. A tap claims it, or tells who has done how much.
class GroupFactionQuestTile : public Component {
    COMPONENT(GroupFactionQuestTile, Component)
public:
    void Populate(const Ptr<GroupFactionQuest>& quest, const Ref<GroupFactionQuestController>& panel);
    void OnClick();
    bool IsClaimable() const; // at a tap
    const Ref<Image>& GetIcon() const { return currencyIcon; }

    void OnEnabled() override { UpdateQuestUIWithAnim(); }
    void OnDisabled() override { Stop(); }
    void OnDestroyed() override;

private:
    void PopulateUI();
    void ShowProgress(float value);
    void UpdateQuestUIWithAnim(); // goes on from what the player has seen
    Routine Advance(int from);
    void Stop();

    Ptr<GroupFactionQuest> quest;
    Ref<GroupFactionQuestController> m_panel;
    RoutineHandle m_progressing;
    Tween m_filling;
    Ref<Image> icon, currencyIcon;
    Ref<Slider> progress;
    Ref<Text> progressText, nameText, groupPointAmountText;
    Ref<SceneObject> inprogressGroup, completedGroup, claimedGroup;
};

// The quests that the faction works on together, below the bar of all points that they have brought.
class GroupFactionQuestController : public Component {
    COMPONENT(GroupFactionQuestController, Component)
public:
    static constexpr int MAX_QUEST = 8; // more are folded away

    void Populate();
    void Claim(const Ptr<GroupFactionQuest>& quest); // the tile may be another one before the answer comes
    void UpdateShowAllQuestState();
    void OnClickTooltip();
    void OnclickToolTipQoL();
    void OnGroupFactionQuestEnd();

    void OnCreated() override;
    void OnDestroyed() override;

private:
    Ref<GroupFactionQuestTile> TileOf(const Ptr<GroupFactionQuest>& quest) const;
    void ShowTiles();
    void OnOrderChanged(float delay);
    Routine OrderLater(float delay);
    void OnClaimed(const Ptr<GroupFactionQuest>& quest, bool isGranted);
    void UpdateBadgeState();

    Ref<SceneObject> bodyRoot, questTemplate, groupQuestDisable, groupQuestActive;
    Ref<GroupFactionQuestMilestoneController> milestoneController;
    Ref<CountdownController_R44> countdown;
    Ref<SceneObject> toolTipParent, expandObj, badgeObj, objQoLIcon;
    Ref<Text> expandText;
    Map<std::string, Ref<GroupFactionQuestTile>> groupQuestLookup; // by quest
    List<Ptr<FactionQoLBenefitData>> qoLBenefitData;
    bool isShowingAllQuest = false, isClaiming = false;
};
