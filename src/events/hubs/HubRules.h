#pragma once
#include "app/profile/FeatureGating.h"
#include "engine/core/List.h"
#include "engine/core/Ptr.h"

class Book_R46;
class ChapterData;
class FightCard;
enum class BadgeGroup : int;
enum class HomeHubType : int;

// What hubs show: also what opens a little later, but then locked.
namespace HubRules {

bool IsAnnounced(int league); // it opens there
bool IsAnnounced(FeatureGating feature);
List<Ptr<FightCard>> OpenCards(HomeHubType hub);
FeatureGating ShowdownOf(HomeHubType hub);
bool IsOfLeague(const Book_R46& book); // the player: higher leagues than those of the book are locked out, too
bool NeedsVip(const Book_R46& book);   // and the player has none
BadgeGroup BadgesOf(HomeHubType hub);

// A mark that goes once it was seen.
bool TakeBadge(HomeHubType hub, std::string_view key);
// The tour is known from now on, at each difficulty that is open to the player. `book`: id of a book of the server.
void RememberTour(HomeHubType hub, const Ptr<ChapterData>& tour, std::string_view book = {});
void RememberDaily(const Ptr<ChapterData>& tour);                 // new again each day
void RememberNews();                                              // of both hubs, all that the player could enter
void MarkTourSeen(HomeHubType hub, const Ptr<ChapterData>& tour); // without having been there

} // namespace HubRules
