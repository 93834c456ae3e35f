#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"
#include "pvp/cards/CardLineUp.h"

class FightClubWrestlerSlot_1_2_Script;
class Text;

// The slots of one tier in a line-up, under their name and what they bring.
class CardSlotRow : public Component {
    COMPONENT(CardSlotRow, Component)
public:
    List<Ref<FightClubWrestlerSlot_1_2_Script>> Populate(const CardLineUp& lineup, int row); // makes its slots
    void ShowCount(const CardLineUp& lineup);

private:
    Ref<Text> bucketNameText, wrestlerCountText, fillBonusText;
    Ref<SceneObject> fillBonusEnabledObject; // hidden when there is no bonus
    Ref<SceneObject> slots, slotPrefab;
    int m_row = 0;
};
