#include "pvp/cards/CardSlotRow.h"

#include "battle/rules/BoostData.h"
#include "battle/rules/Enums.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Text.h"
#include "pvp/cards/FightCardSlotTemplateData.h"
#include "pvp/club/FightClubWrestlerSlot_1_2_Script.h"
#include "ui/TemplateParts.h"

DESCRIBE(CardSlotRow)
{
    FIELDS(slots, slotPrefab)
    OPTIONAL_FIELDS(bucketNameText, wrestlerCountText, fillBonusText, fillBonusEnabledObject)
}

static std::string DescribeBonuses(const FightCardSlotTemplateData& slots)
{
    List<std::string> texts;
    for (const std::string& id : slots.BonusIDs) {
        const Ptr<BoostData> boost = BoostDataManager::Instance().GetData(id);
        if (!boost) continue;
        const bool isForFeuds = boost->GetBoostBonusType() == Boost_Bonus_Types::FFWarscoreIncreasePerc;
        texts.Add(isForFeuds ? boost->GetBuffDescFFWarscore() : ZQXLocalization::Get(boost->Description));
    }
    return JoinTexts(texts, ", ");
}

List<Ref<FightClubWrestlerSlot_1_2_Script>> CardSlotRow::Populate(const CardLineUp& lineup, int row)
{
    m_row = row;
    const CardLineUp::Row& own = lineup.rows[size_t(row)];
    Write(bucketNameText, ZQXLocalization::Get(own.slots->Title));
    const std::string bonuses = DescribeBonuses(*own.slots);
    Write(fillBonusText, bonuses);
    Switch(fillBonusEnabledObject, !bonuses.empty());
    Empty(slots);
    List<Ref<FightClubWrestlerSlot_1_2_Script>> made;
    for (int place = own.start; place < own.start + own.count; ++place) {
        made.Add(Instantiate(slotPrefab, slots)->GetComponent<FightClubWrestlerSlot_1_2_Script>());
        made.back()->Populate(place, lineup.RequirementOf(place));
    }
    return made;
}

void CardSlotRow::ShowCount(const CardLineUp& lineup)
{
    const CardLineUp::Row& own = lineup.rows[size_t(m_row)];
    Write(wrestlerCountText, Format("{0}/{1}", lineup.GetFilledCount(own), own.count));
}
