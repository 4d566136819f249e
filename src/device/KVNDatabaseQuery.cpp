/*
 * Finds answers by the database's name and the exact text of the query, which is never parsed. An
 * unknown database and an unknown query both give an empty text.
 */
#include "device/KVNDatabaseQuery.h"

#include "device/Phone.h"

std::string KVNDatabaseQuery::GetDatabaseQueryData(const std::string& databaseName, const std::string& query)
{
    const auto database = Phone::instance().databases.find(databaseName);
    if (database == Phone::instance().databases.end())
        return {};
    const auto answer = database->second.find(query);
    return answer == database->second.end() ? "" : answer->second;
}

void KVNDatabaseQuery::DeleteDatabase(const std::string& databaseName)
{
    Phone::instance().databases.erase(databaseName);
}
