// WrestlerItem: skins, portraits and entrances.
#include "engine/core/Text.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/SkinData.h"
#include "superstars/rows/SkinVisualData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"

// Without such a look, and without any, it keeps what it wears.
void WrestlerItem::EquipSkin(std::string_view skinVisualID)
{
    // Form is empty for a superstar built without a row, so it is tested before its group is
    // asked.
    Ptr<SkinVisualData> visual = Form && Form->SSGroup() ? Form->SSGroup()->GetSkinVisualData(skinVisualID) : nullptr;
    if (visual) EquipedSkinVisual = visual;
}

bool WrestlerItem::IsAcquiredSkin(const SkinVisualData& visual) const
{
    // The group's default look counts as owned even when acquiredSkinIDs doesn't list it.
    if (Form->SSGroup() && visual.ID == Form->SSGroup()->DefaultSkinVisualID()) return true;
    // acquiredSkinIDs holds ids of SkinData rows, not of looks, so the look is first traced to its
    // row; a look without one isn't owned.
    Ptr<SkinData> skin = SkinDataManager::Instance().Find(visual);
    return skin && IsAcquiredSkin(*skin);
}
bool WrestlerItem::IsAcquiredSkin(const SkinData& skin) const { return acquiredSkinIDs.Contains(skin.ID); }
bool WrestlerItem::IsEquipedSkinVisualDefault() const
{
    // False also while nothing is worn, although the portrait then comes from the superstar's row.
    return EquipedSkinVisual && Form->SSGroup() && EquipedSkinVisual->ID == Form->SSGroup()->DefaultSkinVisualID();
}

// Of the look that it wears, else of the row.
template <class R>
static std::string Look(const WrestlerItem& wrestler, R (SkinVisualData::*ofSkin)() const, std::string (WrestlerData::*ofRow)() const)
{
    // Only the getter that is needed gets called, so Form has to exist only when no look is worn.
    const Ptr<SkinVisualData>& skin = wrestler.EquipedSkinVisual;
    return skin ? std::string((*skin.*ofSkin)()) : (*wrestler.Form.*ofRow)();
}
std::string WrestlerItem::PortraitTexture() const { return Look(*this, &SkinVisualData::PortraitTexture, &WrestlerData::PortraitTexture); }
std::string WrestlerItem::PortraitTextureBig() const
{
    return Look(*this, &SkinVisualData::PortraitTextureBig, &WrestlerData::PortraitTextureBig);
}
std::string WrestlerItem::IntroWrestlerAnimator() const
{
    return Look(*this, &SkinVisualData::IntroWrestlerAnimator, &WrestlerData::IntroWrestlerAnimator);
}
std::string WrestlerItem::IntroProp() const { return Look(*this, &SkinVisualData::IntroProp, &WrestlerData::IntroProp); }
std::string WrestlerItem::IntroLights() const { return Look(*this, &SkinVisualData::IntroLights, &WrestlerData::IntroLights); }
std::string WrestlerItem::IntroFX() const { return Look(*this, &SkinVisualData::IntroFX, &WrestlerData::IntroFX); }
std::string WrestlerItem::PortraitTextureODL() const { return "UI/WrestlersPortrait/" + PortraitTexture(); }
std::string WrestlerItem::SkinIcon() const { return EquipedSkinVisual ? EquipedSkinVisual->SkinIcon() : std::string(); }

// Paths of the model and of its entrance.
static std::string ModelPath(const WrestlerItem& wrestler, std::string_view file)
{
    // Needs a worn look; both callers test for it. With group G, look folder T and file E the path
    // is G/T/E, while Template() passes the folder's name again and gets G/T/T.
    return wrestler.Form->WrestlerGroup() + "/" + std::string(wrestler.EquipedSkinVisual->Template()) + "/" + std::string(file);
}
std::string WrestlerItem::Template() const
{
    return EquipedSkinVisual ? ModelPath(*this, EquipedSkinVisual->Template()) : Form->Template();
}
std::string WrestlerItem::EntranceTemplate() const
{
    return EquipedSkinVisual ? ModelPath(*this, EquipedSkinVisual->EntranceTemplate()) : Form->EntranceTemplate();
}

std::string WrestlerItem::GetSortLetter() const
{
    std::string name = Form->Name();
    // "The Brannoc" sorts as "Brannoc". The fourth character must be a space, so "Theo" stays
    // whole, and a name shorter than four characters can't match, which keeps substr(4) within
    // bounds.
    return EqualIgnoringCase(std::string_view(name).substr(0, 4), "The ") ? name.substr(4) : name;
}
