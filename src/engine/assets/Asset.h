#pragma once
#include "engine/core/Ptr.h"

#include <string>

// What is loaded by its path and shared by all who show it: pictures, sprites, fonts, materials, sounds.
// It lives as long as somebody holds it.
class Asset : public Shared {
public:
    explicit Asset(std::string name = {}) : m_name(std::move(name)) {}

    // The path that it was asked for by; callers compare it to spare themselves a load.
    const std::string& GetName() const { return m_name; }
    void SetName(std::string name) { m_name = std::move(name); }

protected:
    std::string m_name;
};
