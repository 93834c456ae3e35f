#pragma once

#include "superstars/Forward.h"

// Whom a link names, by the id of a row ("SS_1012B"), of a superstar in all his forms, or of an era or stable.
namespace LinkedSuperstar {

Ptr<WrestlerItem> Owned(const std::string& id); // the best of an era or stable; none when the player has nobody of it
Ptr<WrestlerItem> Any(const std::string& id);   // also one that the player could still win

} // namespace LinkedSuperstar
