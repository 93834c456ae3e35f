#include "app/profile/LKResourceData.h"
#include "battle/rules/Enums.h"

int LKResourceData::GetColorTP(GemType color) const { return Color_TP_Pools.Get(NameOf(color), 0); }
int64_t LKResourceData::Get_HSF_Currency(GemType wrestlerClass) const
{
    NOT_BUILT();
    return 0;
}
const Ptr<BeltRuneManager_R39>& LKResourceData::GetBeltRuneManager()
{
    NOT_BUILT();
    return m_belts;
}
const Ptr<PlayerLeagueManager>& LKResourceData::GetPlayerLeagueManager()
{
    NOT_BUILT();
    return m_league;
}
