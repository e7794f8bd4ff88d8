/*
 * Lists the table columns for boxes of prizes, from the offer in the store down to the rewards
 * drawn, and for friend invitations.
 */
#include "game/data/rows/gacha_tables.h"

#include "game/data/table.h"

namespace game {

// Similar columns differ in type between these rows: amounts are whole numbers in
// `RewardInstancesData` but texts in `FriendInviteRewardsEntriesData`, and `Isgolden` is a list of
// numbers, not one switch.
TABLE_COLUMNS(GachaBoxesData, Gachaboxid, Offertitle, Offerdescription, Gachaentrydataarray, Ishardcurrencyoffer,
              QORVid, Isrecruitmentoffer, REPEATEABLEGACHABOX, Priority, GACHARANK, Reputationminumum, Missionidminimum,
              Offermodelname, Offermodelab, Offericonname, Offericonab, Issale, Salecost, Ftuemissionstohighlight,
              Ftuemissionsidtohighlight, Gachatooltipid)
TABLE_COLUMNS(GachaTooltipData, QORVid, Gachaitemcollectionids, Slottooltiptitlekey, Slottooltipdesckey,
              Slottooltippercentageskeys, Slottooltippercentage, Isgolden)
TABLE_COLUMNS(GachaItemCollectionData, Gachaitemcollectionid, Itemimagepaths, Itemamount, Stafftoshow, Isstaff,
              Customstaffrank)
TABLE_COLUMNS(GachaInstancesData, Gachaentryid, Rewardidlist, Weightlist)
TABLE_COLUMNS(RewardInstancesData, Rewardid, Itemidarray, Itemtypeenumarray, Amountarray)
TABLE_COLUMNS(FriendInviteRewardsEntriesData, Friendinviterewardsid, Friendsinvitedamount, Rewardtypes, Rewardamounts)

}  // namespace game
