#include "superstars/mentors/MentorCollectionController_R49.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(MentorCollectionController_R49) {}

void MentorCollectionController_R49::ShowMentorCollection(Callback<>) { NOT_BUILT(); }
