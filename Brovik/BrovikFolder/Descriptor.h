#pragma once

#include <unistd.h>
#include <utility>

namespace BrovikKit::Folder {

/// An open file or folder of the operating system, which is closed when this goes. Negative when opening has failed.
class Descriptor {
public:
    explicit Descriptor(int number)
        : m_number(number)
    {
    }
    Descriptor(Descriptor&& other)
        : m_number(std::exchange(other.m_number, -1))
    {
    }
    Descriptor& operator=(Descriptor&& other)
    {
        std::swap(m_number, other.m_number);
        return *this;
    }
    ~Descriptor()
    {
        if (m_number >= 0)
            close(m_number);
    }

    operator int() const { return m_number; }

private:
    int m_number;
};

}
