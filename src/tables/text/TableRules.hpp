#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "engine/Maybe.hpp"

struct TableText;
struct TableProblems;

// The number that a name stands for in a column: "GOLD" is 1 where a kind of reward is meant.
Maybe<std::int32_t> NumberNamed(std::string_view file, std::string_view column, std::string_view name);

bool TakesNames(std::string_view file, std::string_view column);

// Reports rows that share a key, and what refers to something that isn't there: a course without its hole, a reward
// without its item, a text key without a text.
void CheckKeys(const std::vector<TableText>& tables, TableProblems& problems);

// Reports texts that a language lacks, or that have no room for what belongs in them.
void CheckTexts(const TableText& texts, TableProblems& problems);
