#pragma once
#include "core/Singleton.h"

// Fight cards: rows of battles for which a lineup is locked.
class FightCardManager : public Singleton<FightCardManager> {
    COMPONENT(FightCardManager, Singleton<FightCardManager>)
public:
    void RefreshWrestlerListInFightCards();
    void SetChapterTransID(const std::string& chapterId, const std::string& transactionId);
};
