#pragma once
#include "data/DataManager.h"
#include "engine/core/Ref.h"

class Image;
class Text;

// Where an amount of experience stands on a curve.
class XPLevelData {
public:
    static constexpr int64_t kNever = INT64_MAX; // beyond the highest level
    int64_t mCurrentXP = 0;
    int mCurrentLevel = 1;
    int64_t mXPToReachCurrentLevel = 0, mXPToPassCurrentLevel = kNever; // totals
    int64_t mTotalXPInCurrentLevel = 0, mRemainingXPToLevelUp = kNever, mXPEarnedWithinCurrentLevel = 0;
    float mPercentThroughCurrentLevel = 1; // 0 to 1
    bool mIsAtMaxLevel = false;
    int mMaxLevel = 0;
    int64_t mXPToReachMaxLevel = 0; // still missing

    // Fills those of the widgets that there are. Verbose is "Level 7" in place of "7".
    void PopulateUI(bool verbose, const Ref<Text>& level, const Ref<Text>& count, const Ref<Text>& percent, const Ref<Image>& bar) const;
};

// The experience that each level needs. A cap below 0 is the end of the curve.
class XPTableData {
public:
    std::string ID;

    void AddLevel(int64_t xpToReach) { m_levels.Add(xpToReach); }
    int64_t GetXpToReachLevel(int level) const; // -1 outside the curve
    int64_t GetXpForCurrentLevel(int level) const;
    int GetCurrentLevel(int64_t xp, int levelCap) const;
    // With soft currency turned into experience one for one; levels beyond the curve count as affordable.
    int GetMaxLevelWithCurrentInventory(int64_t xp, int64_t softCurrency, int maxLevel) const;
    Ptr<XPLevelData> GetLevelData(int64_t xp, int levelCap) const;

private:
    List<int64_t> m_levels; // totals, from level 1
};
class XPTableDataManager : public DataManager<XPTableData> {
    TABLE_MANAGER(XPTableDataManager)
protected:
    void Clear() override;
    void ReadRecord(const Record& record) override; // one level of all curves

private:
    List<Ptr<XPTableData>> m_brokenCurves;
};
