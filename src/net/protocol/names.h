// The protocol's vocabulary, for log lines. Every function answers "null" for what has no name.
#pragma once

const char* getname_by_pctlid(unsigned short id);  // a message id
const char* getDescByPtclId(int code);             // a result code of a reply: 1 success, negative a failure
const char* getDescByPropId(int id);               // a kind of goods
