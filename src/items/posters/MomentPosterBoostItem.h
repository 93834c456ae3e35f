#pragma once
#include "engine/core/Ptr.h"
#include <string>

class BoostData;
class BuffData;
class MomentPosterBoostData;
class MomentPosterItem;
enum class MomentPosterGameMode : int;

// One boost of one poster, valued at one level.
class MomentPosterBoostItem {
public:
    MomentPosterBoostItem(Weak<MomentPosterItem> poster, Ptr<MomentPosterBoostData> row, int level, std::string tier, std::string icon);
    void InitBuff();
    Ptr<MomentPosterBoostItem> Clone() const;

    Ptr<::MomentPosterItem> MomentPosterItem() const { return m_poster.Lock(); } // none once a newer list has replaced it
    MomentPosterGameMode AffectGameMode() const;
    std::string Desc() const;                          // coloured; empty without a buff
    double CalculateBoostLevel(int posterLevel) const; // as screens show it: percentages times 100

    std::string ID; // of its row
    double BoostVal = 0;
    Ptr<BuffData> buffData; // none when the boost table lacks its row
    Ptr<::BoostData> BoostData;
    std::string BuffTypeAnalytic;
    std::string Icon;
    bool isMerged = false; // while a tile sums up equal boosts of several posters
    Ptr<MomentPosterBoostData> momentPosterBoostData;
    int posterLevel = 0;
    std::string posterTier;

private:
    Weak<::MomentPosterItem> m_poster;
};
