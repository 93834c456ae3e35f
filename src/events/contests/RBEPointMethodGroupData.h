#pragma once
#include "events/contests/RBEGroupedDataManager.h"

class RBEPointMethodData;

// The tasks that a contest offers, or the further ones of one of its segments.
class RBEPointMethodGroupData {
public:
    void AddPointMethodData(Ptr<RBEPointMethodData> method) { m_methods.Add(std::move(method)); }
    List<Ptr<RBEPointMethodData>> GetPointMethodEntriesByLeague(int league) const;

    std::string ID;

private:
    List<Ptr<RBEPointMethodData>> m_methods;
};

// A task of a group under a number.
class RBEPointMethodGroupEntry {
public:
    RBEPointMethodGroupEntry(int number, const Record& record);

    int PointMethodID;
    Ptr<RBEPointMethodData> PointMethod; // may be none
};

// Both tables of groups load after that of the tasks, which their records name.
class RBEPointMethodGroupTable : public RBEGroupedDataManager<RBEPointMethodGroupData> {
protected:
    void ReadRecord(const Record& record) override;
};

class RBEPointMethodGroupDataManager : public RBEPointMethodGroupTable {
    TABLE_MANAGER(RBEPointMethodGroupDataManager)
};

class RBEPointMethodGroupDataBonusManager : public RBEPointMethodGroupTable {
    TABLE_MANAGER(RBEPointMethodGroupDataBonusManager)
};
