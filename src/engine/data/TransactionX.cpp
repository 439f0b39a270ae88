/*
 * Reports each call through notBuilt; commit and rollback then return false, and the status text
 * is null.
 */
#include "engine/data/TransactionX.h"

#include "platform/NotBuilt.h"

bool TransactionX::commit()
{
    notBuilt("TransactionX::commit");
    return {};
}

bool TransactionX::rollback()
{
    notBuilt("TransactionX::rollback");
    return {};
}

QString TransactionX::getTransactionStatusString() const
{
    notBuilt("TransactionX::getTransactionStatusString");
    return {};
}
