#pragma once
#include "engine/core/Task.h"

#include <string>

class Sprite;

// Files that messages bring along, by the last part of their address. They stay until a newer one of the same name comes.
class AssetsApi : public Shared {
public:
    Promise<std::string> DownloadAsset(std::string address); // its name; empty when it could not be had
    bool ExistsAsset(const std::string& name) const;
    Ptr<Sprite> GetSprite(const std::string& name) const; // none for a file that is no picture
};
