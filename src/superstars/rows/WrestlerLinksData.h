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

// The partners of one group in one category.
struct WrestlerLinkGroup {
    Map<std::string, std::string> Link; // by the partner's group id, the id of the link
};

// All partners of one group.
struct WrestlerLink {
    std::string EraType;                                                 // the id of its era; may be empty
    std::array<WrestlerLinkGroup, size_t(SSLinkCategory::NoLink)> Links; // by category

    void SetLink(const WrestlerLinksData& row, int ssIndex); // this group is the row's first (0) or its second (1)
};

class WrestlerLinksDataManager : public DataManager<WrestlerLinksData> {
    BINARY_TABLE_MANAGER(WrestlerLinksDataManager)
public:
    using Partners = Map<std::string, std::string>; // by the partner's group id, the id of the link

    // For the category Era these are all groups of its era. None for a group without links, or without the era that is asked for.
    std::optional<Partners> GetSSListForCategory(std::string_view groupID, SSLinkCategory category);
    bool IsSSHasLink(std::string_view groupID, std::string_view linkID);
    List<Ptr<EraAndStableData>> GetSSLinkList(std::string_view groupID); // eras and stables by which the group is linked

    // Rows are numbered: their own ids may be missing.
    Ptr<WrestlerLinksData> GetData(std::string_view number, bool allowNull = true) override { return FindByNumber(number); }
    Ptr<WrestlerLinksData> GetData(int index) const { return DataManager::GetData(index); }
    bool ContainsKey(std::string_view number) const override { return bool(FindByNumber(number)); }

protected:
    void Clear() override;
    void PostLoad() override;

private:
    Ptr<WrestlerLinksData> FindByNumber(std::string_view number) const;
    void GenerateLinks();
    void SetWrestlerLinkData(const WrestlerLinksData& row);
    void SetEraLinkGroup(const WrestlerLinksData& row);
    void SetEraAndStableLink(const WrestlerLinksData& row);

    // These two are filled when partners are first asked for, so that start-up does not wait for them.
    bool m_isGenerated = false;
    Map<std::string, WrestlerLink> m_linksByGroup;
    Map<std::string, List<std::string>> m_groupsByEra;
    Map<std::string, List<Ptr<EraAndStableData>>> m_erasAndStablesByGroup;
};
