#include "superstars/hub/RosterDetailSubTab.h"

#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/text/ZQXText.h"

DESCRIBE(RosterDetailSubTab) { FIELDS(inactiveSprite, activeSprite, mBackground, mStackParent, mStackLbl, tabTitle) }

void RosterDetailSubTab::SetActiveBtn(bool active) const
{
    if (mBackground) mBackground->SetSprite(active ? activeSprite : inactiveSprite);
}

void RosterDetailSubTab::SetActiveStack(bool active, int count) const
{
    if (!mStackParent || !mStackLbl) return;
    Switch(mStackParent, active);
    Switch(mStackLbl, count != -1);
    if (count != -1) Write(mStackLbl, Grouped(count));
}

void RosterDetailSubTab::SetTableTitle(std::string_view text) const { Write(tabTitle, text); }
