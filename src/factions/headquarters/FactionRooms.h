#pragma once
#include "factions/headquarters/FactionOfficeUIManager.h"

// The rooms of the older headquarters. No way leads there any more.

// Here stands the lockbox.
class FactionHeadOfficeUIManager : public FactionOfficeUIManager {
    COMPONENT(FactionHeadOfficeUIManager, FactionOfficeUIManager)
public:
    void Init() override;
    void MoveToThisRoom() override {}
    static bool IsOpen();
};

// Merchandise
class FactionStoreUIManager : public FactionOfficeUIManager {
    COMPONENT(FactionStoreUIManager, FactionOfficeUIManager)
public:
    void Init() override;
    void DoShowRoomForEffect() { DoShowRoom(); }
    void MoveToThisRoom() override {}
};

// Feuds and invasions. Who enters while his team is full and waits for him leads it into its feud.
class FactionArenaUIManager : public FactionOfficeUIManager {
    COMPONENT(FactionArenaUIManager, FactionOfficeUIManager)
public:
    void Init() override;
    void DoShowRoom() override;
    void MoveToThisRoom() override;
};
