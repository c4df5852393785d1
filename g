#!/bin/bash
# g N <<< commands : feeds game N, waits for the mark, prints what happened
n=$1; f=/tmp/p3/$n/cmd; m="mark $RANDOM$RANDOM"
touch $f.out; before=$(wc -l <$f.out)
{ cat; echo "$m"; } >$f
for ((i=0;i<${2:-250}*5;i++)); do grep -qx "$m" $f.out && break; kill -0 $(cat /tmp/p3/$n/pid) 2>/dev/null || { echo "GAME ENDED"; break; }; sleep 0.2; done
tail -n +$((before+1)) $f.out | grep -v '^mark\|^ok wait\|^ok picture\|^ok tap'
