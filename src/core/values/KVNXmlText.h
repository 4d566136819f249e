#pragma once

#include <string_view>

#include <pugixml.hpp>

/// Reads a text from outside. Entities and other files that it declares mean nothing. Throws `std::invalid_argument`
/// when it is no XML.
pugi::xml_document LoadDocumentFromXmlString(std::string_view text);
