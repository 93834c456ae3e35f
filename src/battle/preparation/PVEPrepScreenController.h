#pragma once
#include "core/Singleton.h"

class QuestData;

// The preparation screen of a campaign battle.
class PVEPrepScreenController : public Singleton<PVEPrepScreenController> {
    COMPONENT(PVEPrepScreenController, Singleton<PVEPrepScreenController>)
public:
    Ptr<QuestData> m_Quest; // what it is set up for
};
