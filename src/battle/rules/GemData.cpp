/*
 * Fills the gem rows from their table and works out how each gem looks and how often it comes in
 * the running battle. The stored weights are only a base: each question for a weight adds the
 * players' badges and the manager's boost percentages anew, so the answer follows the battle.
 */
#include "battle/rules/GemData.h"
#include "battle/rules/GemNames.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/LKGame_R50.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Numbers.h"
#include "superstars/model/BadgeItem.h"
#include "superstars/rows/WrestlerData.h"

TABLE(GemDataManager, "db_Gem.json", TableFormat::OldJson)
COLUMNS(GemData)
{
    COLUMN("GemID", ID)
    COLUMN("DisplayName", m_displayName)
    COLUMN("Description", m_description)
    TexturePath_Blank = "UI/" + record.Text("Texture");
    TexturePath_Icon = "UI/" + record.Text("Texture_Icon");
    TexturePath_Hardcore = "UI/" + record.Text("Texture_Hardcore");
    TexturePath_FXMask = "UI/" + record.Text("Texture_FXMask");
    COLUMN("NormalWeight", DefaultWeight)
    COLUMN("NormalValue", NormalValue)
    BlockColor = record.Member("BlockColor", GemType::None);
    COLUMN("MultipliedChance", MultipliedChance)
    m_normalWeight = DefaultWeight;
}

std::string GemData::DisplayName() const { return ZQXLocalization::Get(m_displayName); }
std::string GemData::R26DisplayName() const { return GetShortGemName(m_displayName); }
std::string GemData::Description() const { return ZQXLocalization::Get(m_description); }

std::string GemData::GetNormalIconTexturePath() const
{
    // HasInstance must come first, as the other two calls need a running battle. Black gems are
    // weapons in every hardcore match, a second colour by the match's own choice.
    const bool isWeapon = LKGame_R50::HasInstance() && LKGame_R50::GetSpecialMatchType() == SpecialMatchType::Hardcore &&
                          (BlockColor == GemType::Black || BlockColor == LKGame_R50::Instance()->hardcoreWeaponGemType);
    return isWeapon && !TexturePath_Hardcore.empty() ? TexturePath_Hardcore : TexturePath_Icon;
}

float GemData::CalculateWeightBonus() const
{
    if (!LKGame_R50::HasInstance()) return 0;
    float bonus = 0;
    // The badges of all players count, whoever's turn it is. Places in a set may be empty.
    for (const Ptr<PlayerState>& player : LKGame_R50::Instance()->AllPlayers)
        for (const Ptr<BadgeItem>& badge : player->BadgeSet)
            if (badge) bonus += badge->GetGemBonus(BadgeItem::ScriptType::GemWeight, BlockColor);
    // Badges add plain weight, boosts a percentage of the normal weight. With a normal weight of
    // 200, badges worth 5 and a boost of 10 percent, the bonus is 5 + 20 = 25.
    return bonus + GemDataManager::Instance().GetWeightBonusPercentage(BlockColor) * float(m_normalWeight) * 0.01f;
}
// Bonuses may be negative, but a weight stops at 0: a base of 10 with a bonus of -30 gives 0.
int GemData::GetWeight(int base) const { return std::max(0, ToInt(float(base) + CalculateWeightBonus())); }

Ptr<GemData> GemDataManager::GetDataByGemType(GemType type)
{
    return Find([&](const GemData& row) { return row.BlockColor == type; });
}
