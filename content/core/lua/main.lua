-- The first script: it runs at every start, before anything else. Replace broken methods here, or in a module that you require here.
-- client/core/scripts/prelude.lua shows what scripts can do.

require 'signpost'
