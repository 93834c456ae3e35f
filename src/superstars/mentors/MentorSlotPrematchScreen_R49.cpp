#include "superstars/mentors/MentorSlotPrematchScreen_R49.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(MentorSlotPrematchScreen_R49) {}

void MentorSlotPrematchScreen_R49::UpdateUI(const Ptr<WrestlerItem>&, const List<Ptr<WrestlerItem>>&) { NOT_BUILT(); }
bool MentorSlotPrematchScreen_R49::IsShowingMentorWarning() const { return false; }
void MentorSlotPrematchScreen_R49::OnClick() { NOT_BUILT(); }
