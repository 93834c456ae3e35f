#pragma once
#include "engine/core/Ptr.h"

class QuestData;

// The quest that follows on the campaign's map: along the same path, from a boss into the chapter that it opens, from a side path
// back to the main one. None at the end of the road.
Ptr<QuestData> GetNextQuest(const Ptr<QuestData>& quest);
