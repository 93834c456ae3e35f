#pragma once
#include "app/assets/HeldBundle.h"
#include "data/DataManager.h"
#include "superstars/Forward.h"

// How a side celebrates: one superstar or a team. Exclusive ones belong to certain groups, the others are drawn.
class VictoryAnimData {
public:
    std::string ID, TemplateFileName;
    bool Exclusive = false, Tag = false, Using_Props = false;
    std::string WrestlerA_GroupID, WrestlerB_GroupID;
    void Populate(const Record& record);

    std::string GetVictoryAssetBundleName() const;
    static Routine LoadVictoryAssetBundleRoutine(const Ptr<VictoryAnimData>& row, HeldBundle::Done done, Any parameter);
    void UnloadRosterAssetBundle() { m_bundle.Unload(); }
    const Ptr<Bundle>& victoryAssetBundle() const { return m_bundle.Get(); }

private:
    HeldBundle m_bundle;
};
class VictoryAnimDataManager : public DataManager<VictoryAnimData> {
    TABLE_MANAGER(VictoryAnimDataManager)
public:
    // The one that belongs to a side in the coming battle: to its pair, else, unless it must match, to its first (target 0)
    // or second superstar.
    Ptr<VictoryAnimData> FindExlusiveVictory(const List<Ptr<WrestlerItem>>& side, bool mustMatch, int targetIndex);
    List<Ptr<VictoryAnimData>> GetVictoryLists(); // those that may be drawn in the coming battle
    void ResetRandomVictory();
    void SetRandomVictory(int side); // leaves the place as it is when there is none to draw
    Ptr<VictoryAnimData> GetVictoryAnimBySSGroupID(std::string_view groupID);
    void UnloadAllVictoryAssetBundles();

    List<Ptr<VictoryAnimData>> SelectedVictories; // by side; some may be none

protected:
    void Clear() override;
};
