#include "items/belts/BeltGroupRequirementTile_R41.h"

#include "core/ZQXLocalization.h"
#include "engine/ui/Text.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRarityData.h"
#include "items/belts/BeltRuneDetailPopup_R39.h"
#include "superstars/rows/EraAndStableData.h"
#include "ui/TemplateParts.h"

DESCRIBE(BeltGroupRequirementTile_R41)
{
    TEMPLATE("Prefabs/Runes/Requirement");
    FIELDS(infoBtn, requireText)
    BUTTONS(OnTapTooltip)
}

std::string BeltGroupRequirementTile_R41::Describe(const std::string& id, const std::string& rarityId)
{
    if (id == BeltItem_R39::DEFINE_MALE) return ZQXLocalization::Get("!!R39_STRAP_GEN_POPUP_REQ_MALE_TXT");
    if (id == BeltItem_R39::DEFINE_FEMALE) return ZQXLocalization::Get("!!R39_STRAP_GEN_POPUP_REQ_FEM_TXT");
    if (id == DEFAULT_STARS) {
        const Ptr<BeltRarityData> rarity = BeltRarityDataManager_R39::Instance().GetData(rarityId);
        return rarity ? ZQXLocalization::Fill("!!R39_STRAP_GEN_POPUP_SS_REQ_TXT", rarity->SSRestriction) : "";
    }
    const Ptr<EraAndStableData> group = EraAndStableDataManager::Instance().GetData(id, true);
    return group ? ZQXLocalization::Get(group->Name()) : "";
}

void BeltGroupRequirementTile_R41::Populate(bool isRandom, const std::string& id, const List<std::string>& requirements,
    const Ref<BeltRuneDetailTile_R39>& detailTile, const std::string& rarityId)
{
    infos = requirements;
    mBeltRuneDetailTile = detailTile;
    Switch(infoBtn, isRandom);
    const std::string text = isRandom ? ZQXLocalization::Get("!!R39_GEN_POPUP_VARIABLE_TXT") : Describe(id, rarityId);
    if (!text.empty()) Write(requireText, "- " + text);
}

void BeltGroupRequirementTile_R41::OnTapTooltip()
{
    List<std::string> ids;
    for (const std::string& id : infos)
        if (const std::string name = Describe(id); !name.empty()) ids.Add(name);
    if (mBeltRuneDetailTile && !ids.empty()) mBeltRuneDetailTile->OnClickRequirement(ids, infoBtn);
}
