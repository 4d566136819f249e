#pragma once

#include <string>

/// Reads the databases that other apps of the maker, or older versions of this one, have left on the phone.
namespace KVNDatabaseQuery
{
/// All numbers of the answer, row after row, with blanks between them; nothing when there is no answer.
std::string GetDatabaseQueryData(const std::string& databaseName, const std::string& query);
void DeleteDatabase(const std::string& databaseName);
}  // namespace KVNDatabaseQuery
