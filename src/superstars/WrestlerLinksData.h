#pragma once
#include "data/DataManager.h"
#include "engine/core/Enum.h"
#include "superstars/Forward.h"
#include <array>
#include <optional>

struct WrestlerLinksFlatBufferDataRaw;

// Why two groups of superstars belong together. A link's id begins with it.
ENUM(SSLinkCategory, TagTeam = 0, Family, Country, Stable, Brand, Era, NoLink)

// Two groups of superstars that belong together.
class WrestlerLinksData : public FlatRow<WrestlerLinksFlatBufferDataRaw> {
public:
    std::string_view SS1() const;
    std::string_view SS2() const;
    std::string_view LinkID() const; // often an era or a stable: "Stable_Harbour"
    SSLinkCategory Category() const;
};

class WrestlerLinksDataManager : public DataManager<WrestlerLinksData> {
    BINARY_TABLE_MANAGER(WrestlerLinksDataManager)
public:
    using Partners = Map<std::string, std::string>; // groups, and the link to each

    // None for a group without links, or without an era where that is asked for.
    std::optional<Partners> GetSSListForCategory(std::string_view groupID, SSLinkCategory category);
    bool IsSSHasLink(std::string_view groupID, std::string_view linkID);
    List<Ptr<EraAndStableData>> GetSSLinkList(std::string_view groupID); // eras and stables by which the group is linked

    // Rows are numbered: their own ids may be missing.
    Ptr<WrestlerLinksData> GetData(std::string_view number, bool allowNull = true) override { return FindByNumber(number); }
    Ptr<WrestlerLinksData> GetData(int index) const { return DataManager::GetData(index); }
    bool ContainsKey(std::string_view number) const override { return bool(FindByNumber(number)); }

protected:
    void Clear() override;

private:
    struct Group {
        std::array<Partners, size_t(SSLinkCategory::Era)> partners;
        std::string era;
        List<Ptr<EraAndStableData>> erasAndStables;
    };
    struct Index {
        Map<std::string, Group> groups;
        Map<std::string, List<std::string>> eras; // with their groups
    };
    Index& GetIndex();
    Ptr<WrestlerLinksData> FindByNumber(std::string_view number) const;

    std::optional<Index> m_index; // made when first asked for
};
