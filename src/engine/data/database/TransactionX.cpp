/*
 * Lets a transaction finish only from Started, so one in any other state stays as it was, and
 * turns the state into text.
 */
#include "engine/data/database/TransactionX.h"

#include <array>

bool TransactionX::commit()
{
    if (m_nTransactionStatus != Started)
        return false;
    m_nTransactionStatus = Commit;
    return true;
}

bool TransactionX::rollback()
{
    if (m_nTransactionStatus != Started)
        return false;
    m_nTransactionStatus = Rollback;
    return true;
}

QString TransactionX::getTransactionStatusString() const
{
    // Indexed by Status, so the order must follow the enum: Started is 2 and gives "DB".
    static constexpr std::array texts{"TRANSACTION", "BEGIN", "DB", "COMMIT", "ROLLBACK"};
    const bool isKnown = m_nTransactionStatus >= None && m_nTransactionStatus < Ended;
    return isKnown ? texts[size_t(m_nTransactionStatus)] : "";
}
