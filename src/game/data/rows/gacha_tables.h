#pragma once

#include "game/core/game.h"
#include "game/data/types/gacha_types.h"

#include <string>
#include <vector>

namespace engine {
class Fields;
}

namespace game {

/// A `Gacha` is a box of prizes: this is one that the store offers.
struct GachaBoxesData {
    std::string Gachaboxid;
    std::string Offertitle;
    std::string Offerdescription;
    std::vector<std::string> Gachaentrydataarray;
    bool Ishardcurrencyoffer = false;
    std::string QORVid;
    bool Isrecruitmentoffer = false;
    RepeateableGachaBox REPEATEABLEGACHABOX{};
    int Priority = 0;
    GachaRank GACHARANK{};
    int Reputationminumum = 0;
    int Missionidminimum = 0;
    std::string Offermodelname;
    std::string Offermodelab;
    std::string Offericonname;
    std::string Offericonab;
    bool Issale = false;
    int Salecost = 0;
    std::vector<int> Ftuemissionstohighlight;
    std::vector<std::string> Ftuemissionsidtohighlight;
    std::string Gachatooltipid;

    void describe(Fields& fields);
};

/// What a box of prizes says about its chances.
struct GachaTooltipData {
    std::string QORVid;
    std::vector<std::string> Gachaitemcollectionids;
    std::string Slottooltiptitlekey;
    std::string Slottooltipdesckey;
    std::vector<std::string> Slottooltippercentageskeys;
    std::vector<float> Slottooltippercentage;
    std::vector<int> Isgolden;

    void describe(Fields& fields);
};

/// A group of things that can lie in a box of prizes, as its information shows them.
struct GachaItemCollectionData {
    std::string Gachaitemcollectionid;
    std::vector<std::string> Itemimagepaths;
    std::vector<int> Itemamount;
    std::vector<std::string> Stafftoshow;
    bool Isstaff = false;
    std::string Customstaffrank;

    void describe(Fields& fields);
};

/// The rewards that one draw from a box can give, with their weights.
struct GachaInstancesData {
    std::string Gachaentryid;
    std::vector<std::string> Rewardidlist;
    std::vector<int> Weightlist;

    void describe(Fields& fields);
};

/// Rewards that are given together; the lists pair by index.
struct RewardInstancesData {
    std::string Rewardid;
    std::vector<std::string> Itemidarray;
    std::vector<std::string> Itemtypeenumarray;
    std::vector<int> Amountarray;

    void describe(Fields& fields);
};

/// What the player gets for having invited so many friends.
struct FriendInviteRewardsEntriesData {
    std::string Friendinviterewardsid;
    int Friendsinvitedamount = 0;
    std::vector<std::string> Rewardtypes;
    std::vector<std::string> Rewardamounts;

    void describe(Fields& fields);
};

}  // namespace game
