/*
 * Parses a text with pugixml, whose load_buffer copies it, so the document doesn't depend on the
 * caller's buffer.
 */
#include "core/values/KVNXmlText.h"

#include <stdexcept>
#include <string>

pugi::xml_document LoadDocumentFromXmlString(std::string_view text)
{
    pugi::xml_document document;
    const pugi::xml_parse_result result = document.load_buffer(text.data(), text.size());
    if (!result)
        throw std::invalid_argument(std::string("This is no XML: ") + result.description());
    return document;
}
