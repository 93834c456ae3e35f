#pragma once
#include "engine/core/Ref.h"

#include <string>

class Image;

// The picture of an image that shows one thing after another, as tiles of lists do. One that arrives late never replaces a newer one.
class ChangingPicture {
public:
    void Show(const Ref<Image>& image, const std::string& path); // an empty path leaves it as it is
    void Stop();                                                 // what is still on its way never arrives

private:
    Ref<Image> m_image;
    std::string m_path;
    int m_load = 0;
};
