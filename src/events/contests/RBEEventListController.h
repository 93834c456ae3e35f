#pragma once
#include "engine/core/List.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Ptr.h"

class RBEEventData;

// The list of contests.
class RBEEventListController {
public:
    static List<Ptr<RBEEventData>> GetListRBEShowInContest()
    {
        NOT_BUILT();
        return {};
    }
};
