#include <iterator>

#include "net/protocol/names.h"

namespace {

struct ResultName {
  int code;
  const char* name;
};

constexpr ResultName kResultNames[] = {
#define RESULT(code, name) {code, #name},
#include "net/protocol/results.def"
#undef RESULT
};

constexpr const char* kGoodsNames[] = {
    // from 0 on
    "NONE",       "GOLD",          "DIAMOND",         "FREEZE",       "AIMING",
    "NBOMB",      "CBULLET",       "SBULLET",         "GREENCRYSTAL", "YELLOWCRYSTAL",
    "REDCRYSTAL", "PURPLECRYSTAL", "ORIGINALESSENCE", "PHONEBILL",    "FEES",
    "COMPSCORE",  "RAGE",          "SILLVERMARK",     "COPPERMARK",   "FISHCOIN",
    "ALADIN",     "BAIT",          "NAVIGATION",      "BOOKUSER",     "BOOKSHILED",
    "BOOKCLEAN",  "BOOKHEAL",
};

constexpr const char* kDragonBoxNames[] = {"DBOX_1", "DBOX_2", "DBOX_3", "DBOX_4", "DBOX_5"};  // from 51 on

constexpr const char* kNewManGiftNames[] = {  // from 101 on
    "NEWMANGIFT1",  "NEWMANGIFT2",  "NEWMANGIFT3",  "NEWMANGIFT4",  "NEWMANGIFT5",  "NEWMANGIFT6",
    "NEWMANGIFT7",  "NEWMANGIFT8",  "NEWMANGIFT9",  "NEWMANGIFT10", "NEWMANGIFT11", "NEWMANGIFT12",
    "NEWMANGIFT13", "NEWMANGIFT14", "NEWMANGIFT15", "NEWMANGIFT16", "NEWMANGIFT17", "NEWMANGIFT18",
    "NEWMANGIFT19", "NEWMANGIFT20", "NEWMANGIFT21", "NEWMANGIFT22", "NEWMANGIFT23", "NEWMANGIFT24",
    "NEWMANGIFT25", "NEWMANGIFT26", "NEWMANGIFT27", "NEWMANGIFT28", "NEWMANGIFT29", "NEWMANGIFT30",
    "NEWMANGIFT31", "NEWMANGIFT32", "NEWMANGIFT33", "NEWMANGIFT34", "NEWMANGIFT35", "NEWMANGIFT36",
    "NEWMANGIFT37", "NEWMANGIFT38", "NEWMANGIFT39", "NEWMANGIFT40", "NEWMANGIFT41", "NEWMANGIFT42",
    "NEWMANGIFT43", "NEWMANGIFT44", "NEWMANGIFT45", "NEWMANGIFT46", "NEWMANGIFT47", "NEWMANGIFT48",
    "NEWMANGIFT49", "NEWMANGIFT50", "NEWMANGIFT51", "NEWMANGIFT52", "NEWMANGIFT53", "NEWMANGIFT54",
    "NEWMANGIFT55", "NEWMANGIFT56", "NEWMANGIFT57", "NEWMANGIFT58", "NEWMANGIFT59", "NEWMANGIFT60"};

template <int N>
const char* nameAt(const char* const (&names)[N], int index) {
  return index >= 0 && index < N ? names[index] : nullptr;
}

}  // namespace

const char* getDescByPtclId(int code) {
  for (const ResultName& entry : kResultNames) {
    if (entry.code == code) return entry.name;
  }
  return "null";
}

const char* getDescByPropId(int id) {
  constexpr int firstDragonBox = 51;
  constexpr int firstNewManGift = 101;
  const char* name = nameAt(kGoodsNames, id);
  if (id >= firstDragonBox) name = nameAt(kDragonBoxNames, id - firstDragonBox);
  if (id >= firstNewManGift) name = nameAt(kNewManGiftNames, id - firstNewManGift);
  return name ? name : "null";
}
