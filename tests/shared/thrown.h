#pragma once

#include <exception>
#include <string>

/// The text of the exception that the function ends with; empty when it doesn't throw.
template <typename Function>
std::string thrownText(Function&& function)
{
    try {
        function();
    } catch (const std::exception& exception) {
        return exception.what();
    }
    return {};
}
