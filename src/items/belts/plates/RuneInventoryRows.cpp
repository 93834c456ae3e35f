/*
 * Fills the two kinds of cells in the rune list: a set's heading with its name and count, and a
 * row of rune tiles. Each Populate keeps the row data it was given, because the fold button and
 * the tiles read from it afterwards. Taps go back to the screen, which changes its state and
 * rebuilds the list.
 */
#include "items/belts/plates/RuneInventoryRows.h"

#include "core/OptionalFields.h"
#include "engine/core/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "items/belts/BeltScreens.h"
#include "items/belts/CollapseButton_R39.h"
#include "items/belts/plates/RuneInventoryScreen_R39.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "items/belts/plates/RuneSetData.h"
#include "items/belts/plates/RuneTileScript_R39.h"
#include "ui/lists/MultiViewScrollerController.h"
#include "ui/TemplateParts.h"

DESCRIBE(RuneInventorySectionScript_R39)
{
    TEMPLATE("Prefabs/Runes/Section");
    FIELDS(title, setIcon, collapseButton)
    BUTTONS(OnTapCollapse)
}
DESCRIBE(RuneInventoryRowScript_R39)
{
    TEMPLATE("Prefabs/Runes/Row");
    FIELDS(lstTile)
    OPTIONAL_FIELDS(background)
}

void RuneInventorySectionScript_R39::Populate(const Ptr<RuneInventorySection>& section)
{
    m_section = section;
    Write(title, Format("{0} ({1})", section->Title, section->Count));
    ShowPicture(section->setData ? section->setData->Picture() : "", setIcon);
    collapseButton->UpdateButtonUi(section->IsHide);
}

void RuneInventorySectionScript_R39::OnTapCollapse()
{
    if (m_section && m_section->screen) m_section->screen->OnTapCollapseSection(m_section->ID);
}

void RuneInventoryRowScript_R39::Populate(const Ptr<RuneInventoryRow>& row)
{
    m_row = row;
    Switch(background, row->isOdd);
    // Visits each tile place, also those past the end of a short row: with 2 runes, places 0 and 1
    // are shown and the rest are switched off before their index is used.
    for (size_t i = 0; i < lstTile.size(); ++i) AddRuneTile(i);
    UpdateSelectedStatus();
}

void RuneInventoryRowScript_R39::AddRuneTile(size_t place)
{
    const Ref<RuneTileScript_R39>& tile = lstTile[place];
    Switch(tile, place < m_row->Runes.size());
    if (place >= m_row->Runes.size()) return;
    const Ptr<RuneItem_R39>& rune = m_row->Runes[place];
    const Ref<RuneInventoryScreen_R39>& screen = m_row->screen;
    const auto setSeen = [](RuneInventoryScreen_R39& self, const Ptr<RuneItem_R39>& one) { self.SetRuneSeen(one); };
    // The callbacks hold their own copies of screen and rune, so a tap still means this rune after
    // m_row has been replaced.
    tile->RuneInventoryPopulate(rune, m_row->skillRuneBadgeState[place] || rune->IsNew(), [screen, rune] { screen->OnClickRuneTile(rune); },
        screen,
        {&screen->scroller->GetObject().GetRectTransform(),
            [screen](const Ptr<RuneItem_R39>& one) { return !screen || screen->RuneSeenCheck(one); }, Bind(&*screen, setSeen)});
}

void RuneInventoryRowScript_R39::UpdateSelectedStatus()
{
    for (const Ref<RuneTileScript_R39>& tile : lstTile) tile->UpdateSelectedStatus();
}
