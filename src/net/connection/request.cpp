/*
 * Writes a request as JSON twice in one pass, for the server and for the log, so that the two
 * differ only in the secrets, which the log shows as empty strings.
 */
#include "net/connection/request.h"

namespace net {

Request WriteRequest(std::string_view action, std::initializer_list<Key> keys) {
  base::JsonWriter json, shown;
  for (base::JsonWriter* writer : {&json, &shown}) {
    writer->BeginObject();
    writer->Key("action");
    writer->Text(action);
    for (const Key& key : keys) {
      // Empty JSON marks an absent value. An empty string is written as two quotes and so stays
      // in.
      if (key.json.empty()) continue;
      bool isSecret = key.name == "password" || key.name == "idToken";
      writer->Key(key.name);
      writer->Raw(isSecret && writer == &shown ? "\"\"" : key.json);
    }
    writer->EndObject();
  }
  return {json.Take(), shown.Take()};
}

}  // namespace net
