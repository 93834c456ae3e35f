#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"
#include "engine/core/Ref.h"
#include "superstars/Forward.h"

class MomentPosterItem;
class WrestlerTileScript;
enum class WrestlerTileMode : int;

// The superstars whom a moment poster shows.
class PosterSuperstars {
public:
    // The player's, and for those that he lacks what it would take.
    static List<Ptr<WrestlerItem>> Of(const MomentPosterItem& poster);
    static Ref<WrestlerTileScript> AddTile(
        const Ref<SceneObject>& source, const Ref<SceneObject>& parent, const Ptr<WrestlerItem>& superstar, WrestlerTileMode mode);
};
