#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"
#include "engine/core/Ref.h"

#include <string>

class BoostData;
class ICSSIdentifierData_R44;
class ICSSTour_R44;
class Image;
class RBEPointMethodEntry;
class Text;
class WrestlerData;

// A superstar that earns more in a contest, and where: one group of superstars, or all of an era or a stable.
class CSSData_R44 {
public:
    explicit CSSData_R44(std::string_view id);
    static Ptr<ICSSIdentifierData_R44> GetCSSIdentifierData(std::string_view cssID); // may be none

    bool IsCSS(const WrestlerData& superstar) const;
    bool IsCSS(std::string_view groupID) const;
    bool isCSSIdentifierGroup() const;
    bool ValidateBeforeAddToList() const { return bool(mCSSIdentifierData); }

    bool HasActiveTour() const { return !cssTours.empty(); }
    bool HasActiveTask() const { return !cssTasks.empty(); }
    bool HasBoostedAttribute() const { return !boostedAttributeList.empty(); }
    void AddTour(const Ptr<ICSSTour_R44>& tour);
    void AddTask(const Ptr<RBEPointMethodEntry>& task);
    void AddBoostAttributeData(const Ptr<BoostData>& boost);
    void SortTours(); // once

    void LoadCSSTexture(const Ref<Image>& image) const;
    void LoadCSSSelectedInfo(const Ref<Text>& name, const Ref<Text>& title) const;
    void GetCSSOwnedID(); // again, once the free superstar was claimed

    std::string cssIdentifier;
    std::string cssFreePosterID; // of the contest's free superstar; empty for the others
    List<Ptr<ICSSTour_R44>> cssTours;
    List<Ptr<RBEPointMethodEntry>> cssTasks;
    List<Ptr<BoostData>> boostedAttributeList;
    int mostRecentStartTour = 0; // Unix seconds, of the newest of its tours and tasks
    Ptr<ICSSIdentifierData_R44> mCSSIdentifierData;
    std::string CSSOwnedID;            // a superstar of the player's; empty: he has none
    std::string GachaEventContainsCSS; // loot where it can be had; may be empty
    bool ShowBadge = false;

private:
    bool isSorted = false;
};

// The superstar that a contest gives to everybody.
class FreeCSSData_R44 {
public:
    explicit FreeCSSData_R44(std::string_view posterID) : FreeCSSPosterID(posterID) {}
    const std::string& FreeCSSGroupID(); // empty without such a poster

    const std::string FreeCSSPosterID;

private:
    std::string mFreeCSSGroupID;
};
