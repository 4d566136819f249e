/*
 * Writes a response as text for the log, masking some values in its URL and content first.
 */
#include "network/KVNRESTResponse.h"

#include <algorithm>

namespace
{
/// Hides what stands between each marker and the next `end`.
std::string Mask(std::string text, std::string_view marker, char end)
{
    for (std::size_t start = text.find(marker); start != text.npos; start = text.find(marker, start))
    {
        start += marker.size();
        // "signature=ab&x=1" becomes "signature=***&x=1". Without an end sign everything up to the
        // end of the text is replaced. The next search starts at the stars, behind the marker, so
        // the loop moves on.
        text.replace(start, std::min(text.find(end, start), text.size()) - start, "***");
    }
    return text;
}
}  // namespace

std::string KVNRESTResponse::ToString() const
{
    const std::string url = Mask(Mask(targetUrl, "signature=", '&'), "sharedKey=", '&');
    const std::string text = Mask(content, "\"token\"", ',');
    if (errorMessage.empty())
        return FormatText(RESPONSE_STRING_FORMAT, responseStatus, ::ToString(statusCode), url, text);
    return FormatText(RESPONSE_STRING_ERROR_FORMAT, responseStatus, ::ToString(statusCode), url, errorMessage, text);
}
