#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"
#include "items/posters/MomentPosterFilterType.h"

#include <string_view>

class MomentPosterItem;

// The player's moment posters, by what can be done with them. The list shows them so, and the details are leafed through in the
// same order.
struct MomentPosterSection {
    std::string_view titleKey;
    List<Ptr<MomentPosterItem>> posters;

    // Always six; the last one holds those that are locked.
    static List<MomentPosterSection> GetAll(MomentPosterFilterType order, bool isDescending);
};
