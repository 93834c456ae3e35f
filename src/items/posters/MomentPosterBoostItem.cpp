#include "items/posters/MomentPosterBoostItem.h"
#include "battle/rules/BoostData.h"
#include "battle/rules/BoostItem.h"
#include "battle/rules/BuffData.h"
#include "core/ZQXLocalization.h"
#include "items/posters/MomentPosterData.h"

MomentPosterBoostItem::MomentPosterBoostItem(
    Weak<::MomentPosterItem> poster, Ptr<MomentPosterBoostData> row, int level, std::string tier, std::string icon)
    : ID(row->ID),
      BoostVal(row->CalculateBoostValue(level)),
      Icon(std::move(icon)),
      momentPosterBoostData(row),
      posterLevel(level),
      posterTier(std::move(tier)),
      m_poster(std::move(poster))
{
}

void MomentPosterBoostItem::InitBuff()
{
    BoostData = BoostDataManager::Instance().GetData(momentPosterBoostData->BoostID);
    if (!BoostData) return;
    BuffTypeAnalytic = BoostData->Buff;
    BoostItem boost(BoostData);
    boost.SourceOverride = BuffSource::MomentPoster;
    boost.descriptionOverride = ZQXLocalization::Get(momentPosterBoostData->Desc);
    buffData = New<BuffData>(boost, float(BoostVal));
}

Ptr<MomentPosterBoostItem> MomentPosterBoostItem::Clone() const
{
    auto copy = New<MomentPosterBoostItem>(m_poster, momentPosterBoostData, posterLevel, posterTier, Icon);
    copy->InitBuff();
    return copy;
}

MomentPosterGameMode MomentPosterBoostItem::AffectGameMode() const { return momentPosterBoostData->AffectGameMode; }

std::string MomentPosterBoostItem::Desc() const { return buffData ? buffData->DescColor : std::string(); }

double MomentPosterBoostItem::CalculateBoostLevel(int level) const
{
    const double value = momentPosterBoostData->CalculateBoostValue(level);
    return buffData && buffData->ParamType == BuffParamType::Percent ? value * 100 : value;
}
