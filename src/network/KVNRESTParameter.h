#pragma once

#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "core/values/KVNTextFormat.h"

enum class KVNRESTMethod
{
    GET,
    POST,
    PUT,
    DELETE,
    HEAD
};

/// A header, the body, or a pair of the query.
struct KVNRESTParameter
{
    enum class KVNParameterType
    {
        HttpHeader,
        /// The name is the content type. Only POST and PUT have a body, the last one that is given.
        UploadData,
        QueryString
    };

    /// Numbers are sent in decimal, yes and no as "True" and "False".
    KVNRESTParameter(std::string name, const KVNTextArgument& value, KVNParameterType type)
        : name(std::move(name)), value(value.text), type(type)
    {
    }

    std::string name;
    std::string value;
    KVNParameterType type;
};

using KVNRESTParameters = std::vector<KVNRESTParameter>;
/// Names and values in the order in which they are sent: `KVNRESTDictionary{{"m", 12}, {"h", false}}`.
using KVNRESTDictionary = std::vector<std::pair<std::string, std::optional<KVNTextArgument>>>;
