#pragma once
#include "core/Singleton.h"

class QuestData;
class QuestLoadoutData;
class WrestlerItem;

// The preparation screen of a campaign battle.
class PVEPrepScreenController : public Singleton<PVEPrepScreenController> {
    COMPONENT(PVEPrepScreenController, Singleton<PVEPrepScreenController>)
public:
    static Ptr<WrestlerItem> BuildOpponentWrestler(const QuestLoadoutData& loadout, double health); // 1: unhurt
    static Ref<PVEPrepScreenController> FindStacked(); // none while it is not among the open screens
    void DisplayWrestlerSlots(const Ptr<WrestlerItem>& wrestler, int slot, bool isOpponent, bool animate);

    int SelectedSlot = 1;   // from 1
    Ptr<QuestData> m_Quest; // what it is set up for
};
